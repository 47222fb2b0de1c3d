/*
 * Small components that each exercise one engine feature. Some work each frame in Update, others
 * wait for an operation such as a button or slider calling them. Example and the Publisher and
 * Subscriber pair show two ways to pass an event: Example sends a colour through
 * NotificationCenter under a shared key, while Subscriber looks up a Publisher in the scene and
 * listens to it directly. In both, the listening side has to be set up before the first event, or
 * that event goes unheard.
 */
#include "app/testers/samples/Samples.h"

#include "app/windows/NotificationCenter.h"
#include "data/text/Localization.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/ui/Input.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pager.h"
#include "engine/ui/Slider.h"

#include <cmath>
#include <numbers>

namespace {

const auto countDescription = Describe<ParticleCountApi>("ParticleCountApi").Field("Label", &ParticleCountApi::Label);
const auto chaserDescription = Describe<AITrackAdvanced>("AITrackAdvanced")
                                   .Field("Target", &AITrackAdvanced::target)
                                   .Field("TargetSpeed", &AITrackAdvanced::target_moveSpeed)
                                   .Field("TrackingRate", &AITrackAdvanced::MIN_trackingRate)
                                   .Field("TrackingDistance", &AITrackAdvanced::MIN_TrackingDis)
                                   .Field("MostSpeed", &AITrackAdvanced::MAX_trackingVel);
const auto wordsDescription = Describe<UITest>("UITest").Field("DynamicText", &UITest::_dynamicText);
const auto languagesDescription = Describe<UGUITest>("UGUITest")
                                      .Operation("ChangeCN", &UGUITest::ChangeCN)
                                      .Operation("ChangeEN", &UGUITest::ChangeEN);
const auto sizeDescription = Describe<TestScale>("TestScale").Operation("Change", &TestScale::Change);
const auto pagesDescription = Describe<GameController>("GameController")
                                  .Field("PageNumber", &GameController::pageNumber)
                                  .Field("InputField", &GameController::inputField)
                                  .Field("PageView", &GameController::pageView)
                                  .Operation("pageChanged", &GameController::pageChanged)
                                  .Operation("onClick", &GameController::onClick);
const auto spinDescription = Describe<Rotate>("Rotate");
const auto coloursDescription = Describe<Example>("Example").Operation("OnValueChanged", &Example::OnValueChanged);
const auto publisherDescription = Describe<Publisher>("Publisher").Operation("PublishEvent", &Publisher::PublishEvent);
const auto subscriberDescription = Describe<Subscriber>("Subscriber");

// One degree in radians: multiply by it to get radians, divide by it to get degrees. 90 * Degree
// is about 1.571.
constexpr float Degree = std::numbers::pi_v<float> / 180;
constexpr const char* ColourKey = "ChangeColor";

// Whoever leaves at one side comes back in at the other.
float Wrapped(float place, float from, float to)
{
	if (place >= to)
		return from;
	return place < from ? to : place;
}

// The range begins one scale before the box, so an object goes a little past the lower edge before
// it jumps. With a box from 0 to 600 and a scale of 50, an x of -51 becomes 600, and an x of 600
// becomes -50.
void Wrap(Object& object)
{
	const Box box = Layout::BoxOf(*object.Parent());
	object.position.x = Wrapped(object.position.x, box.from.x - object.scale.x, box.to.x);
	object.position.y = Wrapped(object.position.y, box.from.y - object.scale.y, box.to.y);
}

// The path has to lead to an object with a Slider, as neither lookup is checked.
float ValueOf(const char* slider)
{
	return Object::Find(slider)->Get<Slider>()->value;
}

} // namespace

void ParticleCountApi::Update()
{
	std::size_t sum = 0;
	object->ForEach<Particles>([&](const Particles* particles) { sum += particles->Flying(); });
	Label->text = "<size=50>m_ParticleCount : " + std::to_string(sum) + "</size>";
}

void AITrackAdvanced::Update()
{
	// The arguments are x before y, so the angle is measured from straight up: a velocity of (0,
	// 1) gives 0 and (1, 0) gives -90. It is the velocity left by the previous frame, since this
	// frame changes it further down.
	object->rotation = -std::atan2(velocity.x, velocity.y) / Degree;
	target->position += Vec3(Input::Arrows() * (100 * Time::Delta() * target_moveSpeed));
	Wrap(*target);

	const Vec2 way = (target->position - object->position).Flat();
	const bool isNear = way.Length() < MIN_TrackingDis;
	// Dividing by the length makes the push equally strong at any distance. On top of the target
	// the length is 0 and there is no direction to push in, hence the second condition.
	if (isNear && way.Length() > 0)
		velocity += way * (MIN_trackingRate / way.Length());
	if (Random::Whole(0, 9) == 0) {
		// `most` itself is never drawn: it leans down and to the left, as it was designed.
		const int most = isNear ? 1 : 2;
		velocity.x += static_cast<float>(Random::Whole(-most, most));
		velocity.y += static_cast<float>(Random::Whole(-most, most));
	}
	// This is a brake and not a hard limit: a quarter of the speed goes per frame until it is back
	// under the maximum. With a maximum of 100, a speed of 200 falls to 150, 112.5 and then about
	// 84.
	if (velocity.Length() > MAX_trackingVel)
		velocity = velocity * 0.75f;
	object->position += Vec3(velocity * Time::Delta());
	Wrap(*object);
}

void UITest::Start()
{
	_dynamicText->Fill({"123456"});
}

void UGUITest::ChangeCN()
{
	Localization::SwitchLanguage("Tzh-Hans");
}

void UGUITest::ChangeEN()
{
	Localization::SwitchLanguage("English");
}

// Only notes the wish; the next Update carries it out. Several calls before that leave just the
// last size.
void TestScale::Change(float newScale)
{
	scale = newScale;
	change = true;
}

void TestScale::Update()
{
	// The old scale is a divisor below, so at 0 nothing is done. `change` stays set then, and the
	// wish waits until the object has a width again.
	if (!change || object->scale.x == 0)
		return;
	// The position comes first because it needs the old scale. Going from 1 to 2 moves an object
	// from (100, 40) to (200, 80).
	object->position = Vec3(object->position.Flat() * (scale / object->scale.x));
	object->scale = {scale, scale};
	change = false;
}

void GameController::pageChanged(int index)
{
	// "Current page".
	pageNumber->text = "当前页码：" + std::to_string(index);
}

void GameController::onClick()
{
	// The condition asks whether a number was found, not what it is, so a typed 0 goes to the
	// pager as well.
	if (const std::optional<int> page = NumberIn(inputField->text))
		pageView->PageTo(*page);
	else
		Log::Warning("请输入数字 (Please enter a number): \"" + inputField->text + "\" is none");
}

void Rotate::Update()
{
	// At 100 degrees a second a full turn takes 3.6 seconds. The width follows the cosine: half at
	// 60 degrees, none at 90, and negative, thus mirrored, from there to 270. `width` keeps the
	// starting value, as scale.x itself is overwritten here.
	degrees += 100 * Time::Delta();
	object->scale.x = width * std::cos(degrees * Degree);
}

void Example::Start()
{
	// The listener holds a bare `this`, so it must not outlive the component; OnDestroy takes it
	// out.
	NotificationCenter::Get().AddEventListener(ColourKey, [this](const Notification& notification) {
		// Throws std::bad_any_cast for anything but a Color, so whoever dispatches under this key
		// has to send exactly that type.
		const auto colour = std::any_cast<Color>(notification.param);
		Log::Info("sender=,param=" + std::to_string(colour.r) + " " + std::to_string(colour.g) + " " +
		    std::to_string(colour.b));
		Get<Graphic>()->color = colour;
	});
}

void Example::OnDestroy()
{
	NotificationCenter::Get().RemoveEventListener(ColourKey);
}

void Example::OnValueChanged()
{
	// The listener runs within this call, so the picture has its new colour when it returns.
	NotificationCenter::Get().DispatchEvent(
	    ColourKey, Color{ValueOf("Canvas/SliderR"), ValueOf("Canvas/SliderG"), ValueOf("Canvas/SliderB"), 1});
}

void Publisher::PublishEvent()
{
	Log::Info("========PublishEvent=========");
	CustomEventOccurred.Announce({{"Some event data", "0"}});
}

// Takes the first Publisher in the order of the roots and stops there. If there is none, it
// listens to nothing and does not look again.
void Subscriber::Awake()
{
	for (const Object* root : World::Current().Roots())
		if (auto* publisher = root->GetInChildren<Publisher>()) {
			publisher->CustomEventOccurred.Listen(this, OnCustomEventOccurred);
			return;
		}
}

void Subscriber::OnCustomEventOccurred(const CustomEventData& data)
{
	// For the data that PublishEvent sends, the line reads "Custom event occurred with info: Some
	// event data 0".
	std::string line = "Custom event occurred with info:";
	for (const std::string& info : data.EventInfo)
		line += " " + info;
	Log::Info(line);
}
