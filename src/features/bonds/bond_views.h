#pragma once
// Widgets shared by the marriage and oath proposals.
#include <array>

#include "core/career.h"
#include "data/static/people/bond_templates.h"
#include "ui/kit/windows/pop_up.h"

// One of the people in a proposal.
class BondSeatView : public View {
 public:
  BondSeatView();
  void showPlayer(const std::string& nick, Career career = {}, const std::string& title = "");  // without a career, no portrait
};

// A wedding ring or an oath token, with its price.
class BondGradeView : public View {
 public:
  BondGradeView(int grade, const std::string& title, const std::string& file, int price, bool isPaidByOther = false);
};

// A pop-up that offers three grades of ring or token in its widgets "grade1" to "grade3". The best one is selected at first.
class ProposalPanel : public PopUp {
 protected:
  explicit ProposalPanel(std::string_view layout);
  void addOffer(int grade, const std::string& title, const std::string& file, int price);
  int grade() const { return selectedGrade_; }

 private:
  void selectType(int grade);
  int selectedGrade_ = BondGradeInfo::GRADES;
};

// Asks the player to confirm before a bond is broken.
class BreakPanel : public PopUp {
 protected:
  struct Texts {
    std::string title, names;
    std::array<std::string, 4> lines;
    std::string accept, refuse;
  };
  explicit BreakPanel(const Texts& words);
};
