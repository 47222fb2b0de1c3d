/*
 * Puts a short text on the screen and destroys it after the length of its clip. Show makes the tip
 * and returns it, and the caller then gives it words through SetText or SetStr.
 */
#include "app/dialogs/CommonTextTips.h"

#include "data/settings/Paths.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Template.h"
#include "engine/motion/ClipPlayer.h"

static const auto commonTextTipsDescription = Describe<CommonTextTips>("CommonTextTips")
                                                  .Field("TipsText", &CommonTextTips::TipsText)
                                                  .Operation("SetText", &CommonTextTips::SetText);

CommonTextTips& CommonTextTips::Show()
{
	static Ref<CommonTextTips> last;
	// The Ref is empty once a tip has gone by itself, so only one that is still there is
	// destroyed.
	if (last)
		last->object->Destroy();
	last = Template(Paths::CommonTextTips).Make<CommonTextTips>({}, Object::Find("CanvasH"));
	return *last;
}

void CommonTextTips::Start()
{
	object->DestroyAfter(Get<ClipPlayer>()->Length());
}

void CommonTextTips::SetText(const std::string& key)
{
	TipsText->SetKey(key);
}

void CommonTextTips::SetStr(const std::string& text)
{
	TipsText->Write(text);
}
