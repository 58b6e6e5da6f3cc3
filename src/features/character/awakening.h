#pragma once
// The own player's way to the awakened form of his career.

struct WakeUpTemplateInfo;

namespace Awakening {

bool isDone();
const WakeUpTemplateInfo* nextStep();  // none when there is no more to do
bool canStep();
void step();  // or tells what is missing

}  // namespace Awakening
