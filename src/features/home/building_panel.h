#pragma once
// The window of one of the home's buildings. Shows the hall level at which the building gains its next level.
#include "data/static/home/home_template.h"
#include "ui/kit/windows/pop_up.h"

class BuildingPanel : public PopUp {
 protected:
  BuildingPanel(std::string_view layout, Building building, std::string_view riseTextKey = "HomePanel.text9");
};

std::string nextLevelText(Building building, std::string_view riseTextKey = "HomePanel.text9");
