#pragma once
// Helpers shared by the screens of the child companion.
#include <functional>

#include "data/model/child/child_info.h"
#include "ui/kit/view.h"

bool checkChildGold(int64_t price);  // tells a player who has less gold, and returns false
void showChildSkill(View& view, std::string_view widgetName, const ChildSkill* skill, std::function<void(int slotNumber)> onTapped,
                    bool selected = false);
void showEquippedSkills(View& view, const std::function<void(int slotNumber)>& onTapped);  // in "skillCell1" to "skillCell4"
void showChildFigure(Widget& area, int costume);  // costume 0 shows the child's original appearance
