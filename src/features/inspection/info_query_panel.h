#pragma once
// The details of another player: a page for the hero, and one for each companion.

#include <functional>
#include <map>

#include "data/model/people/inspection.h"
#include "ui/kit/windows/pop_up.h"

class InfoQueryPanel : public PopUp {
 public:
  InfoQueryPanel(Ref<PlayerInspection> record, InspectPage firstPage, std::function<void()> compare);

 private:
  void setIndex(int tabNumber);
  View& makeRolePage();

  Ref<PlayerInspection> record_;
  std::function<void()> compare_;
  std::map<int, View*> pages_;  // by tab number; only pages that were shown so far
};
