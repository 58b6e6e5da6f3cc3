#pragma once
// Widgets shared by the tutorial's screens.
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/effects/effect.h"

// Z orders in the tip layer: above the modal stack.
namespace TutorialLayer {
enum : int { overlay = 100, highlight, pointer };
}

Ref<ImageView> makeShade();  // darkens what lies below; it has no size yet
Ref<Label> makeCaption(std::string_view text, int fontSize);

// The tapping finger, with its tip at this point of the parent. None when the table lacks it.
Ref<Effect> addFinger(Node& parent, Point tip, int z = 0);
void moveFinger(Effect& finger, Point tip);

// The companions that the tutorial hands over, as its triggers and copies count them.
namespace GiftKind {
enum : int { rider = 1, pet, wing, god, sprite };
int companionOf(int giftKind);  // a CompanionKind; 0 for an unknown one
}  // namespace GiftKind
