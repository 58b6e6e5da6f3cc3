#include "features/bonds/bond_views.h"

#include "core/paths.h"
#include "core/texts.h"
#include "data/static/hero/career_type.h"
#include "ui/kit/shared/price_view.h"

BondSeatView::BondSeatView() : View("bondSeat") {}

void BondSeatView::showPlayer(const std::string& nick, int career, const std::string& title) {
  set("nameLabel", nick);
  set("titleLabel", title);
  show("headIcon", career > 0);
  if (career > 0) frame("headIcon", CareerType::getHeadPath(career));
}

BondGradeView::BondGradeView(int grade, const std::string& title, const std::string& file, int price, bool othersPay) : View("bondGrade") {
  constexpr int FIGHTS[BondGradeInfo::GRADES] = {19999, 39999, 199999};
  set("titleLabel", title);
  picture("gradeImg", paths::getUISource("outPic/" + file));
  set("fightLabel", texts("MarryApplyPanel.text2"), " +", FIGHTS[grade - 1]);
  showPrice(*this, "priceArea", {PayType::GOLD, price}, {.align = Align::Centre, .inFull = true, .othersPay = othersPay});
  show("selectIcon", false);
}

ProposalPanel::ProposalPanel(std::string_view layout) : PopUp(layout) {}

void ProposalPanel::offer(int grade, const std::string& title, const std::string& file, int price) {
  std::string place = filled("grade%s", grade);
  put<BondGradeView>(place, grade, title, file, price).show("selectIcon", grade == grade_);
  onTap(place, [this, grade] { selectType(grade); });
}

void ProposalPanel::selectType(int grade) {
  grade_ = grade;
  for (int each = 1; each <= BondGradeInfo::GRADES; ++each)
    if (auto* mark = find<Widget>(filled("grade%s/selectIcon", each))) mark->enabled(each == grade);
}

BreakPanel::BreakPanel(const Words& words) : PopUp("MarryBreakPanel2") {
  set("titleLabel", words.title);
  set("nameLabel", words.names);
  for (int line = 0; auto& text : words.lines) set(filled("lineLabel%s", ++line), text);
  set("acceptBtn", words.accept);
  set("juJueBtn", words.refuse);
  onTap("juJueBtn", [this] { dispose(); });
}
