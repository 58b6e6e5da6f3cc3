#pragma once
// The base of the talent pages and the rune page: seven places in a ring, and on the rune page one in the middle. Each place is upgraded
// with an item of its own.
#include <map>
#include <span>

#include "data/model/companions/companions.h"
#include "ui/kit/shared/raising_screen.h"
#include "ui/kit/windows/base_panel.h"

class AttributeRows;

class TalentBoard : public RaisingScreen<BasePanel> {
 protected:
  struct Words {
    std::string_view background, title, upgrade, back;
    std::span<const std::string_view> columns = {};  // titles of the attributes; if empty, the names of the properties
  };
  struct Step {              // the next level of a place
    int item = 0, need = 0;  // item 0: there is no next level
    std::vector<PropertyInfo> gains;
  };

  TalentBoard(int kind, const Words& words);
  void addPlace(int place, std::string name, int itemId, int descriptionId);  // place 0 lies in the middle
  void showLevel(int place, int level);
  void showTotals(const std::vector<PropertyInfo>& values, int64_t fight);

  virtual int worthRaising() const = 0;
  virtual Step nextStep(int place) const = 0;
  virtual void upgrade() = 0;
  virtual void showSuit() = 0;

  Companion& companion_;
  int selected_ = -1;

 private:
  struct Place {
    View* cell;
    std::string name;
    int itemId, descriptionId;
  };
  void chooseNext() override { select(worthRaising()); }
  void select(int place);
  void update() override;
  const std::string_view upgrade_;  // text key of the button's caption while there is a next level
  AttributeRows& attributes_;
  std::map<int, Place> places_;
};
