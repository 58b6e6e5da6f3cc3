#pragma once
// The steps of awakening, by which the player's hero reaches the second form of the career.

struct WakeUpTemplateInfo;

namespace Awakening {

bool isDone();
const WakeUpTemplateInfo* nextStep();  // nullptr once all steps are done
bool canStep();
void step();  // takes the next step, or tells the player what is missing

}  // namespace Awakening
