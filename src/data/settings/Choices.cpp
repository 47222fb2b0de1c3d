#include "data/settings/Choices.h"

#include "data/settings/Keys.h"
#include "platform/Device.h"

void Choices::LoadChoices()
{
	Preferences& store = Device::Get().preferences;
	for (const char* on : {Keys::music_on, Keys::sound_on, Keys::notice_on})
		if (!store.Has(on))
			store.SetInt(on, 1);
	PrivacyPolicyOK = store.GetInt(Keys::privacy_policy);
	speed_multiple = store.GetInt(Keys::notice_on, 1) == 1 ? 1 : 1.8f;
	powersavingmode = store.GetInt(Keys::string_powersavingmode);
	UserNameShow = store.GetText(Keys::string_name_ingame, UserNameShow);
	UserHeadId = store.GetInt(Keys::string_head_id, UserHeadId);
	UserHeadSideId = store.GetInt(Keys::string_head_side_id, UserHeadSideId);
}
