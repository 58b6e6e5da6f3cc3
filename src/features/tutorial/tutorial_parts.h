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

// The companions that the tutorial hands over, with the numbers that its triggers and dungeons use.
namespace GiftKind {
enum Kind : int { none = 0, rider = 1, pet, wing, god, sprite };
CompanionKind::Kind companionKindOf(Kind giftKind);  // CompanionKind::none for an unknown gift
}  // namespace GiftKind
