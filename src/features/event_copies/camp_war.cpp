/*
 * Shows the war of three camps from models::copyYGInfo. The follow panel requests the state when
 * it opens and again at a fixed interval, and redraws on yuangu_info. The ranking sends one
 * request when it opens, copies the list on yuangu_rank and filters that copy by itself. The
 * result window takes its values from the award it is given and does not use the record.
 */
#include "features/event_copies/camp_war.h"

#include "core/events/event_copies.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/activities/activity_icon_list.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
#include "features/event_copies/event_records.h"
#include "hud/copies/combo_kill_view.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/text/captions.h"
#include "ui/tips/tips_manager.h"
#include "world/objects/scene_info.h"

namespace {
// Ordered by CopyYuanGuInfo::indexOf: camp 1 is blue, camp 2 is red, and any other value is green.
constexpr const char* CAMP_FLAGS[] = {"icon/copyBlueIcon.png", "icon/copyRedIcon.png", "icon/copyGreenIcon.png"};

// Copies what it shows into its labels and keeps no reference to the player, so the list it was
// built from may be replaced later.
struct YuanGuRankItem : View {
  explicit YuanGuRankItem(const YuanGuRankPlayerInfo& player) : View("yuanguRankItem") {
    showRank(*this, "rank_icon", "rank_label", player.rank);
    set("name_label", player.nick);
    set("level_label", player.level);
    set("fight_label", player.fight);
    set("num_label", player.score);
    showFrame("camp_icon", CAMP_FLAGS[CopyYuanGuInfo::indexOf(player.camp)]);
  }
};
}  // namespace

// The id of a row is an index into players_, so rows_ may be given only ids that are within the
// current list.
YuanGuRankPanel::YuanGuRankPanel()
    : PopUp("yuanguRankView"), rows_(at<ListView>("item_list"), [this](int64_t i) { return make<YuanGuRankItem>(players_[i]); }) {
  setCaptions(*this, {{"LabelBMFont_8508_Copy0", "YuanGuRankPanel.text1"},
                      {"self_label_Copy0", "YuanGuRankPanel.text2"},
                      {"self_label_Copy1", Word::levelCaption},
                      {"self_label_Copy2", "YuanGuRankPanel.text4"},
                      {"self_label_Copy3", "YuanGuRankPanel.text5"},
                      {"self_label_Copy4", "YuanGuRankPanel.text6"},
                      {"checkLabel", "YuanGuRankPanel.text7"}});
  // The filter works on the stored players, so a change of the check box needs no new request.
  at<CheckBox>("show_check").onChange([this](bool) { updateView(); });
  closeOnMapChange();
  models::copyYGInfo->addEventListener(GlobalEventType::yuangu_rank, &YuanGuRankPanel::rankInfoUpdate, this);
  SceneMessageSender::requestCampWarRank();
}

void YuanGuRankPanel::rankInfoUpdate() {
  auto& war = *models::copyYGInfo;
  set("rank_label", texts("YuanGuFollowPanel.text5", war.selfRank));
  set("num_label", texts("YuanGuRankPanel.text8"), war.selfScore, texts(Word::points));
  // The same index can mean another player in the new list. Clearing the rows first makes
  // updateView build them again, so that no row is carried over from the old list.
  rows_.show({});
  players_ = war.rankPlayerList;
  updateView();
}

void YuanGuRankPanel::updateView() {
  // Without the player's object on the map there is no own camp to compare with, so the rows stay
  // as they are.
  if (!selfOnMap()) return;
  bool onlyOwnCamp = at<CheckBox>("show_check").selected();
  // Collects indexes, not players. If the players belong to camps 1, 2 and 1 and the own camp is
  // 1, the ids are 0 and 2, which still point to the right entries of players_.
  std::vector<int64_t> rowIds;
  for (size_t i = 0; i < players_.size(); ++i)
    if (!onlyOwnCamp || players_[i].camp == selfOnMap()->warState) rowIds.push_back(static_cast<int64_t>(i));
  rows_.show(rowIds);
}

// Besides showing the state, this panel keeps it current: the record changes only when a message
// arrives, and the requests are sent from here.
YuanGuFollowPanel::YuanGuFollowPanel() : CopyFollowPanel("yuanguFollowView") {
  constexpr int REQUEST_INTERVAL_FRAMES = 300;
  set("Label_313160", texts("YuanGuFollowPanel.text1"));
  put<ComboKillView>("comboPlace").position(app().windowSize().w - 70, 0);
  onTap("info_btn", [] { globalManager.tipsManager->showString(texts("YuanGuFollowPanel.text3")); });
  onTap("rank_btn", [this] { ranking_.open(); }, Click::Silent);
  showEventTime({ActivityIconList::YUANGU, ActivityIconList::YUANGU2});
  // yuangu_info is dispatched by CopyYuanGuInfo itself and not on the bus, so copy() has to be
  // that record.
  copy().addEventListener(GlobalEventType::yuangu_info, &YuanGuFollowPanel::updateView, this);
  // Fills the panel without waiting for the first interval to pass.
  SceneMessageSender::requestCampWarInfo();
  // The interval is counted in frames: 300 frames last 5 seconds at 60 frames a second, and longer
  // at a lower rate.
  runEvery(REQUEST_INTERVAL_FRAMES, SceneMessageSender::requestCampWarInfo);
}

void YuanGuFollowPanel::updateView() {
  auto& war = *models::copyYGInfo;
  // The position in camps selects the labels. infoUpdate puts each camp at its indexOf position,
  // so a camp keeps its labels whatever the order in the message.
  for (auto [number, camp] : numbered(war.camps)) {
    set(formatText("num_label%s", number), camp.players, texts(Word::people));
    set(formatText("count_label%s", number), camp.score, texts(Word::points));
  }
  set("self_label", texts("YuanGuFollowPanel.text4", war.selfScore, war.selfRank));
}

YuanGuResultPanel::YuanGuResultPanel(const CampwarAward& award) : PopUp("redHatOverView", "quit_btn") {
  constexpr int CELLS = 4;
  set("verdictLabel", texts(award.won ? "YuanGuResultPanel.won" : "YuanGuResultPanel.lost"));
  showFrame("signImg_Copy1", award.won ? "arena/succ.png" : "arena/fail.png");
  setCaptions(*this, {{"rankLabel_Copy0", "YuanGuResultPanel.text3"},
                      {"rankLabel_Copy1", "YuanGuResultPanel.text1"},
                      {"rankLabel_Copy2", "YuanGuResultPanel.text2"}});
  set("count_label", award.rank);
  set("exp_label", award.exp);
  set("copper_label", award.honour);
  // Goes through the cells and not the goods, so that cells without goods are hidden. With two
  // goods, cells 3 and 4 are hidden; goods after the fourth are not shown.
  for (int number = 1; number <= CELLS; ++number) {
    std::string cell = formatText("item%s_cell", number);
    auto* goods = findNth(award.goods, number);
    show(cell, goods);
    if (goods) showReward(*this, cell, {goods->templateId, goods->count});
  }
  // Comes after the loop because the layout depends on which cells are shown.
  lineUp(at<Widget>("prizes"), 8, Align::Centre);
  set("quit_btn", texts(Word::ok));
}
