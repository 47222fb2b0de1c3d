#include "data/save/GameUtil.h"

#include "engine/core/Letters.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/core/Random.h"
#include "engine/draw/Picture.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>
#include <openssl/evp.h>

std::string GameUtil::Base64Encode(std::string_view bytes)
{
	std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
	int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
	    reinterpret_cast<const unsigned char*>(bytes.data()), int(bytes.size()));
	text.resize(std::size_t(length));
	return text;
}

std::optional<std::string> GameUtil::Base64Decode(std::string_view text)
{
	std::string tight;
	tight.reserve(text.size());
	std::copy_if(text.begin(), text.end(), std::back_inserter(tight),
	    [](char sign) { return sign != ' ' && sign != '\n' && sign != '\r' && sign != '\t'; });
	std::size_t end = std::min(tight.find('='), tight.size());
	std::size_t padding = tight.size() - end;
	if (tight.size() % 4 != 0 || padding > 2 || tight.find_first_not_of('=', end) != tight.npos)
		return {};
	std::string bytes(tight.size() / 4 * 3, '\0');
	int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
	    reinterpret_cast<const unsigned char*>(tight.data()), int(tight.size()));
	if (length < 0)
		return {};
	bytes.resize(std::size_t(length) - padding);
	return bytes;
}

std::string GameUtil::EncryptInt(int number)
{
	int before = Random::Whole(10000, 90000);
	int after = Random::Whole(10000, 90000);
	return GameUtil::Base64Encode(std::to_string(before) + " " + std::to_string(number) + " " + std::to_string(after));
}

int GameUtil::DecryptInt(std::string_view text, int otherwise)
{
	if (text.empty())
		return otherwise;
	auto plain = GameUtil::Base64Decode(text);
	if (!plain) {
		Log::Warning("A stored number is no Base64 text");
		return otherwise;
	}
	const std::vector<std::string_view> parts = Split(*plain, ' ');
	return parts.size() == 3 ? StrToInteger(parts[1], otherwise) : otherwise;
}

std::string GameUtil::GenerateUniqueId(int length)
{
	constexpr std::string_view signs = "0123456789abcdefghijklmnopqrstuvwxABCDEFGHIJKLMNOPQRSTUVWXYZ";
	std::string id;
	for (int i = 0; i < length; ++i)
		id += signs[std::size_t(Random::Whole(0, int(signs.size())))];
	return id;
}

std::string GameUtil::MD5(std::string_view text)
{
	unsigned char digest[EVP_MAX_MD_SIZE];
	unsigned length = 0;
	EVP_Digest(text.data(), text.size(), digest, &length, EVP_md5(), nullptr);
	std::string result;
	for (unsigned i = 0; i < length; ++i) {
		result += "0123456789abcdef"[digest[i] >> 4];
		result += "0123456789abcdef"[digest[i] & 15];
	}
	return result;
}

std::vector<std::string_view> GameUtil::Split(std::string_view text, char mark)
{
	std::vector<std::string_view> pieces;
	std::size_t from = 0;
	for (std::size_t to = text.find(mark); to != text.npos; to = text.find(mark, from)) {
		pieces.push_back(text.substr(from, to - from));
		from = to + 1;
	}
	pieces.push_back(text.substr(from));
	return pieces;
}

int GameUtil::StrToInteger(std::string_view text, int otherwise)
{
	return NumberIn(text).value_or(otherwise);
}

std::string GameUtil::UTF8String(std::string_view text)
{
	// The writer replaces what is no valid UTF-8.
	using Json = nlohmann::json;
	return Json::parse(Json(text).dump(-1, ' ', false, Json::error_handler_t::replace)).get<std::string>();
}

std::string GameUtil::UrlEncode(std::string_view text)
{
	std::string result;
	const auto addUnit = [&](unsigned unit) {
		for (const unsigned byte : {unit & 255, unit >> 8}) {
			char digits[2];
			result += '%';
			result.append(digits, std::to_chars(digits, digits + 2, byte, 16).ptr);
		}
	};
	std::string valid = UTF8String(text);
	for (std::size_t i = 0; i < valid.size();) {
		const char32_t sign = NextLetter(valid, i);
		if (sign <= 0xFFFF) {
			addUnit(sign);
		} else { // two units
			addUnit(0xD800 + ((sign - 0x10000) >> 10));
			addUnit(0xDC00 + ((sign - 0x10000) & 0x3FF));
		}
	}
	return result;
}

Picture GameUtil::CalculateTexture(int width, int height, float r, float cx, float cy, const Picture& source)
{
	Picture round(width, height);
	for (int y = 0; y < std::min(height, source.Height()); y++)
		for (int x = 0; x < std::min(width, source.Width()); x++)
			if (std::hypot(static_cast<float>(x) - cx, static_cast<float>(y) - cy) <= r)
				round.Row(y)[x] = source.Row(y)[x];
	return round;
}
