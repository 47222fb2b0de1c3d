#pragma once

// One tier in the river of gifts: a raft with its things and a button.

#include "engine/ui/ScrollList.h"

#include <array>
#include <vector>

class ClipPlayer;
class EndlessList;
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

	// Its button: the tier is the player's, if it is the next one.
	void Get();
	// The tier before it, or the one before that, has just been taken.
	void EndlessUnlock();
	// It goes out of sight, which takes so many seconds, and stands there again as one that was taken.
	float Leave();
	void ComeBack();

	void ScrollCellIndex(int index) override;

private:
	EndlessList& River() const;
	// Its button and its raft tell how far ahead it is.
	void LockType();
	void GetSuccess();

	int Id = -1;
	std::vector<Ref<ItemCommonControl>> itemTempList;
};
