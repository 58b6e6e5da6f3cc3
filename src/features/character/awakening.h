#pragma once
// The steps of awakening, by which the player's hero reaches the second form of the career.

struct WakeUpTemplateInfo;

namespace Awakening {

const WakeUpTemplateInfo* findNextStep();  // nullptr once all steps are done
bool canTakeStep();
void checkAndTakeStep();  // tells the player if something is missing

}  // namespace Awakening
