#include "engine/core/Describe.h"
#include "engine/draw/Layout.h"

#include <algorithm>

namespace {

// A window that is only as high as what it holds needs, and never higher than its template says.
class FitsContent : public Component
{
public:
	Ref<Layout> Content;
	float Around = 0; // above and below it

	void Awake() override { highest = Get<Layout>()->size.y; }
	void Update() override { Get<Layout>()->size.y = std::min(highest, Content->Size().y + Around); }

private:
	float highest = 0;
};

// Before the layouts in the window, which follow it in the same frame.
const auto fitsContentDescription = Describe<FitsContent>("FitsContent")
                                        .Field("Content", &FitsContent::Content)
                                        .Field("Around", &FitsContent::Around)
                                        .Rank(-950);

} // namespace
