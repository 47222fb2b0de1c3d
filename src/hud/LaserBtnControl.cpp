#include "data/player/DataBase.h"
#include "engine/core/Describe.h"

#include <array>

namespace {

// The sign at the end of the energy bar. It has a picture of its own for each of the first three levels, in which it
// grows, and one for all later ones.
class LaserBtnControl : public Component
{
public:
	std::array<Ref<Object>, 4> LaserList;
	// The opened levels at which the first three are shown.
	int OpenType1 = 1;
	int OpenType2 = 2;
	int OpenType3 = 3;

	void Start() override;
};

const auto laserBtnControlDescription = Describe<LaserBtnControl>("LaserBtnControl")
                                            .Field("LaserList", &LaserBtnControl::LaserList)
                                            .Field("OpenType1", &LaserBtnControl::OpenType1)
                                            .Field("OpenType2", &LaserBtnControl::OpenType2)
                                            .Field("OpenType3", &LaserBtnControl::OpenType3);

} // namespace

void LaserBtnControl::Start()
{
	const int opened = DataBase::Instance()->openedLevel;
	const std::size_t shown = opened == OpenType1 ? 0 : opened == OpenType2 ? 1 : opened == OpenType3 ? 2 : 3;
	for (std::size_t i = 0; i < LaserList.size(); i++)
		LaserList[i]->SetActive(i == shown);
}
