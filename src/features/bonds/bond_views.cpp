/*
 * Builds the pieces that the marriage and oath pop-ups share: a person's seat, a ring or token
 * with its price, the choice between grades, and the question before a break-up. The choice is one
 * number, the selected grade, which a tap changes and derived panels read when they send.
 */
#include "features/bonds/bond_views.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/static/hero/career_type.h"
#include "engine/base/find.h"
#include "ui/kit/prices/price_view.h"

BondSeatView::BondSeatView() : View("bondSeat") {}

void BondSeatView::showPlayer(const std::string& nick, Career career, const std::string& title) {
  set("nameLabel", nick);
  set("titleLabel", title);
  show("headIcon", career > 0);
  if (career > 0) showFrame("headIcon", CareerType::getHeadPath(career));
}

BondGradeView::BondGradeView(int grade, const std::string& title, const std::string& file, int price, bool isPaidByOther)
    : View("bondGrade") {
  // The grade is used as a 1-based index here, so it must lie between 1 and 3: grade 3 reads
  // FIGHTS[2] and shows +199999.
  constexpr int FIGHTS[BondGradeInfo::GRADES] = {19999, 39999, 199999};
  set("titleLabel", title);
  showArt("gradeImg", "outPic/" + file);
  set("fightLabel", texts(Word::combat), " +", FIGHTS[grade - 1]);
  showPrice(*this, "priceArea", {PayType::GOLD, price}, {.align = Align::Centre, .isPaidByOther = isPaidByOther});
  show("selectIcon", false);
}

ProposalPanel::ProposalPanel(std::string_view layout) : PopUp(layout) {}

void ProposalPanel::addOffer(int grade, const std::string& title, const std::string& file, int price) {
  std::string widgetName = formatText("grade%s", grade);
  put<BondGradeView>(widgetName, grade, title, file, price).show("selectIcon", grade == selectedGrade_);
  onTap(widgetName, [this, grade] { selectType(grade); });
}

void ProposalPanel::selectType(int grade) {
  selectedGrade_ = grade;
  // Marks are looked up and may be null, since a panel may have skipped a grade that has no
  // template.
  for (int each = 1; each <= BondGradeInfo::GRADES; ++each)
    if (auto* mark = find<Widget>(formatText("grade%s/selectIcon", each))) mark->enabled(each == grade);
}

BreakPanel::BreakPanel(const Texts& words) : PopUp("MarryBreakPanel2") {
  set("titleLabel", words.title);
  set("nameLabel", words.names);
  for (auto [line, text] : numbered(words.lines)) set(formatText("lineLabel%s", line), text);
  set("acceptBtn", words.accept);
  set("juJueBtn", words.refuse);
  // Refusing just closes the pop-up. A derived class has to give "acceptBtn" its own handler.
  onTap("juJueBtn", [this] { dispose(); });
}
