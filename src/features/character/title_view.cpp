/*
 * Lists the titles of one kind, lets the player pick one, and asks the server to wear it or take
 * it off. A tab tap stores the kind and clears the selection, updateTitleList then fills the rows,
 * and select refreshes the marks, buttons and time. Events from the hero's titleInfo run
 * updateTitleList again, so a request changes nothing on the page until the owned titles change.
 * selected_ is null when nothing is chosen.
 */
#include "features/character/title_view.h"

#include "core/events/player.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/property_type.h"
#include "data/static/hero/title_template.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "features/character/role_property_panel.h"
#include "protocol/outfits.h"
#include "ui/kit/people/title_item_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/tab_group.h"

namespace {

using enum TitleTemplateInfo::Type;
// The plain caption serves while the tabs are created; updateTabLabels then replaces it with the
// one that holds the owned and total counts.
struct TitleTab {
  TitleTemplateInfo::Type kind;
  const char *nameKey, *nameWithCountKey;
};
constexpr TitleTab TITLE_TABS[] = {{growth, "TitleViewII.text5", "TitleViewII.text12"},
                                   {honour, "TitleViewII.text6", "TitleViewII.text13"},
                                   {special, "TitleViewII.text7", "TitleViewII.text14"},
                                   {channel, "TitleViewII.text8", "TitleViewII.text15"}};

// A title without fight is left out, and so is the one title meant for the other sex: OF_WOMEN
// when getSexByCareer gives non-zero, otherwise OF_MEN.
bool isListed(const TitleTemplateInfo& title) {
  int ofTheOtherSex = CareerType::getSexByCareer(selfInfo().career) ? TitleTemplateInfo::OF_WOMEN : TitleTemplateInfo::OF_MEN;
  return title.fight > 0 && title.id != ofTheOtherSex;
}

// The total shown beside the owned count. For growth, 12 templates give 11; the size is signed, so
// an empty list gives -1, which is raised to 0 instead of wrapping round.
int64_t countObtainableTitles(TitleTemplateInfo::Type kind) {
  auto& titles = allTemplates::titleTemplateList->getTitlesByType(kind);
  switch (kind) {
    case growth: return std::max<int64_t>(0, std::ssize(titles) - 1);  // one of them is for heroes of the other sex
    case special: return std::ranges::count_if(titles, [](auto* title) { return title->fight > 0; });
    case channel: return std::ranges::count_if(titles, &TitleTemplateInfo::isForThisChannel);
    default: return std::ssize(titles);
  }
}

}  // namespace

TitleListItemView::TitleListItemView(const TitleTemplateInfo& title) : View("TitleListItemView"), title_(title) {
  constexpr size_t MAX_ATTRIBUTES = 6, COLUMN_COUNT = 2;
  constexpr float ROW_HEIGHT = 24;
  put<TitleItemView>("look").setTitleId(title.id);
  set("fightLabel", title.id >= TitleTemplateInfo::GAME_MASTER ? 0 : title.fight);
  size_t count = std::min(MAX_ATTRIBUTES, title.propertys.size());
  for (size_t i = 0; i < count; ++i) {
    set(formatText("proLabel%s", i + 1), PropertyType::getNameByType(title.propertys[i].propertyId));
    set(formatText("valueLabel%s", i + 1), title.propertys[i].propertyValue);
  }
  auto& box = at<Widget>("proCon");  // centres the rows in use on the card
  // Only rows that are wholly empty count, because the division drops the remainder: 3 attributes
  // leave (6 - 3) / 2 = 1 empty row and a shift of 12, while 5 or 6 leave none.
  box.y(box.y() - static_cast<float>((MAX_ATTRIBUTES - count) / COLUMN_COUNT) * ROW_HEIGHT / 2);
}

void TitleListItemView::updateInfo(const TitleTemplateInfo* selected) {
  show("haveFlag", selfInfo().titleInfo.getTitle(title_.id) != nullptr);
  // Compares addresses, so getTemplate and getTitlesByType must hand out the same object for a
  // title.
  show("selectBg", selected == &title_);
}

TitleViewII::TitleViewII(RolePropertyPanel& host)
    : View("TitleViewII"),
      tabs_(put<TabGroup>("tabs", TabGroup::Column)),
      rows_(at<ListView>("listView"), [this](int64_t id) { return makeRow(id); }),
      timer_(at<Label>("timeLabel")) {
  using namespace GlobalEventType;
  constexpr float TAB_WIDTH = 230;
  setCaptions(*this, {{"timeDesLabel", "TitleViewII.text2"}, {"titleBtn", "TitleViewII.text3"}, {"cancelBtn", "TitleViewII.text4"}});
  onTap("titleBtn", [this] { requestWear(true); });
  onTap("cancelBtn", [this] { requestWear(false); });
  onTap("backBtn", [&host] { host.showPropertyView(); });
  auto& owned = selfInfo().titleInfo;
  owned.addEventListener(playerInfo_changeTitle, &TitleViewII::updateTitleList, this);
  owned.addEventListener(playerInfo_addTitle, &TitleViewII::updateTitleList, this);
  owned.addEventListener(playerInfo_removeTitle, &TitleViewII::updateTitleList, this);
  std::vector<std::string> names;
  for (auto& tab : TITLE_TABS) names.push_back(texts(tab.nameKey));
  tabs_.setData(names, [this](int tabNumber) { setTabIndex(tabNumber); }, 1, TAB_WIDTH);
}

Ref<Widget> TitleViewII::makeRow(int64_t id) {
  auto* title = allTemplates::titleTemplateList->getTemplate(static_cast<int>(id));
  auto row = make<TitleListItemView>(*title);
  row->onTap("card", [this, title] { select(title); });
  // select reaches only rows that already exist, so a row made later has to take its marks here.
  row->updateInfo(selected_);
  return row;
}

void TitleViewII::setTabIndex(int tabNumber) {
  shownKind_ = TITLE_TABS[tabNumber - 1].kind;
  // A title of the former kind must not stay selected; with null, updateTitleList picks the first
  // of the new kind.
  selected_ = nullptr;
  updateTitleList();
  at<ListView>("listView").scrollToPercent(0, 0);
}

void TitleViewII::updateTabLabels() {
  for (auto [number, tab] : numbered(TITLE_TABS)) {
    int64_t total = countObtainableTitles(tab.kind);
    tabs_.setTabLabel(number, texts(tab.nameWithCountKey, selfInfo().titleInfo.getTitleCount(tab.kind), total));
    if (tab.kind == channel) tabs_.setTabEnable(number, total > 0);
  }
}

void TitleViewII::updateTitleList() {
  updateTabLabels();
  auto& titles = allTemplates::titleTemplateList->getTitlesByType(shownKind_);
  std::vector<int64_t> listed;
  for (auto* title : titles)
    if (isListed(*title)) listed.push_back(title->id);
  rows_.show(std::move(listed));
  bool selectsFirst = !selected_ && !titles.empty();
  // Runs even if the selection stays the same, because a title gained, lost or changed affects its
  // buttons and time. For an empty kind it gets null and shows the placeholder text.
  select(selectsFirst ? titles.front() : selected_);
}

void TitleViewII::select(const TitleTemplateInfo* title) {
  selected_ = title;
  for (int64_t id : rows_.ids())
    if (auto* row = rows_.find<TitleListItemView>(id)) row->updateInfo(title);
  auto& owned = selfInfo().titleInfo;
  bool isOwned = title && owned.getTitle(title->id);
  bool isWorn = isOwned && owned.getCurrentTitleId() == title->id;
  set("titleDesLabel", title ? title->descript : texts("TitleViewII.text1"));
  // At most one of the two buttons is visible, and neither for a title the hero doesn't own.
  show("titleBtn", isOwned && !isWorn);
  show("cancelBtn", isWorn);
  showTime();
}

// For an owned title, shows the time left; for any other, how long it would last.
void TitleViewII::showTime() {
  // Otherwise the countdown of the title selected before would keep writing to the label.
  timer_.stop();
  if (!selected_) return set("timeLabel", "");
  auto owned = selfInfo().titleInfo.getTitle(selected_->id);
  // The two times differ in meaning: an owned title holds the moment it ends, a template holds a
  // duration in seconds, with 0 for permanent. An owned title with 200000 seconds left shows 2
  // days, since the division rounds down.
  bool isPermanent = owned ? owned->time == ServerTime::never : selected_->time == 0;
  int64_t seconds = owned ? std::max<int64_t>(0, secondsUntil(owned->time)) : selected_->time;
  if (isPermanent) set("timeLabel", texts(Word::permanent));
  else if (seconds >= SECONDS_PER_DAY) set("timeLabel", owned ? texts(Word::left) : "", seconds / SECONDS_PER_DAY, texts(Word::days));
  else if (owned) set("timeLabel", models::systemDateInfo->secondsToDateString(seconds));
  else set("timeLabel", models::systemDateInfo->secondsToDateString4(seconds));
  if (owned && !isPermanent) timer_.start(static_cast<double>(seconds));
}

void TitleViewII::requestWear(bool isWorn) {
  if (!selected_) return;
  if (selfInfo().titleInfo.getCurrentTitleId() >= TitleTemplateInfo::GAME_MASTER)
    return notice().showTip(texts(isWorn ? "TitleViewII.text9" : "TitleViewII.text10"));
  // Id 0 takes the title off. The kind is sent along in both cases.
  CommonMessageAdder::sendTitleChange(selected_->type, isWorn ? selected_->id : 0);
}
