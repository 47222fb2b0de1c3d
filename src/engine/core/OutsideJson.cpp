#include "engine/core/OutsideJson.h"

using Json = nlohmann::ordered_json;

Json ParseOutsideJson(std::string_view text)
{
	constexpr int Deepest = 32;
	bool tooDeep = false;
	const auto keep = [&tooDeep](int depth, Json::parse_event_t, const Json&) { return !(tooDeep |= depth > Deepest); };
	Json json = Json::parse(text, keep, false);
	return tooDeep ? Json(Json::value_t::discarded) : json;
}
