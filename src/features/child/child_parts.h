#pragma once
// What the child's screens share.
#include <functional>

#include "data/model/child/child_info.h"
#include "ui/kit/view.h"

std::string childGradeName(int grade);  // of the child and of its skills
bool checkChildGold(int64_t price);     // tells the player if he has less
void showChildSkill(View& view, std::string_view place, const ChildSkill* skill, std::function<void(int position)> tapped,
                    bool selected = false);
void showEquippedSkills(View& view, const std::function<void(int position)>& tapped);  // in "skillCell1" to "skillCell4"
void showChildFigure(Widget& place, int costume);                                      // 0: as it was born
