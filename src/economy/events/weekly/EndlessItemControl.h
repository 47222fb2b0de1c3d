#pragma once

// One tier in the river of gifts: a raft with its things and a button.

#include "engine/ui/ScrollList.h"

#include <array>
#include <vector>

class ClipPlayer;
class EndlessList;
class ItemCommonControl;
class LocalizedText;
struct Notification;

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
	// The tier before it, or the one before that, has just been taken.
	void EndlessUnlock();

	void ScrollCellIndex(int index) override;
	void OnDisable() override { StopListening(); }

private:
	EndlessList& River() const;
	// Its button and its raft tell how far ahead it is.
	void LockType();
	void Refuse();
	void GetSuccess();
	void MoveOn();
	// Offered: the word "ENDLESS_GET" with its number takes it too, if the tier's `buyid` comes along.
	void EndlessGet(const Notification& notice);
	void StopListening() const;

	int Id = -1;
	std::vector<Ref<ItemCommonControl>> itemTempList;
};
