#pragma once

// One tier in the river of gifts: a raft with its things and a button. The tier that is taken tells the next two by the
// notification centre, so that they come alive wherever the list has put them.

#include "engine/ui/ScrollList.h"

#include <array>
#include <vector>

class ClipPlayer;
class ItemCommonControl;
class LocalizedText;

class EndlessItemControl : public Component, public ScrollCell
{
public:
	Ref<ClipPlayer> ani;    // the whole tier comes and goes
	Ref<ClipPlayer> getAni; // its button
	Ref<Object> itemList;
	Template itemObj;
	Template getObj; // rises from a thing that is taken
	Ref<Object> getBtn;
	Ref<Object> lockBtn;
	Ref<Object> okBtn;
	Ref<LocalizedText> btnText;
	std::array<Ref<Object>, 3> bgList; // the tier that can be taken, the next, and those behind it

	void Get();

	void ScrollCellIndex(int index) override;
	void OnDisable() override { StopListening(); }

private:
	void LockType();
	void ShowBackground();
	void Refuse();
	void GetSuccess();
	void MoveOn();
	void EndlessUnlock(int next);
	void Listen();
	void StopListening() const;

	int Id = -1;
	std::vector<Ref<ItemCommonControl>> itemTempList;
};
