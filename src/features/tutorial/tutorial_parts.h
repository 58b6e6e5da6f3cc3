#pragma once
// Widgets shared by the tutorial's screens.
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "protocol/companion_kind.h"
#include "ui/kit/effects/effect.h"

// Z orders of the tutorial in ContainerManager::tipContainer. They are above the modal windows.
namespace TutorialLayer {
enum : int { overlay = 100, highlight, pointer };
}

Ref<ImageView> makeShade();  // darkens everything below it; the caller sets its size
Ref<Label> makeCaption(std::string_view text, int fontSize);

// Adds a tapping finger whose tip is at this point of the parent. Returns nullptr if the effect table has no finger.
Ref<Effect> addFinger(Node& parent, Point tip, int z = 0);
void moveFinger(Effect& finger, Point tip);

// The companion that the tutorial hands over. Its triggers and dungeons number the gifts from 1 in an order of their own; for an unknown
// number, returns CompanionKind::none.
CompanionKind::Kind companionOfGift(int giftNumber);
