/*
 * Shows the pending requests of one kind and passes the answers on to responseInfoList. showKind()
 * sets the kind and fills the rows; after that, friend and team events read the same list again. A
 * row answers for one player, and the buttons of the panel answer for all rows shown.
 */
#include "hud/response_panel.h"

#include "core/events/icons.h"
#include "core/events/tutorial.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "engine/base/find.h"

namespace {
class ResponseItemView : public View {
 public:
  ResponseItemView(const BasePlayerInfo& player, ResponseKind::Kind kind) : View("ResponseItemView") {
    set("nameLabel", player.nick);
    set("agreeBtn", texts("ResponseItemView.text2"));
    set("refuseBtn", texts("ResponseItemView.text1"));
    // The id is copied, so the buttons do not depend on the player record, which may be gone after
    // an answer.
    onTap("agreeBtn", [kind, id = player.userId] { models::responseInfoList->answer(kind, id, true); });
    onTap("refuseBtn", [kind, id = player.userId] { models::responseInfoList->answer(kind, id, false); });
  }
};
}  // namespace

ResponsePanel::ResponsePanel() : PopUp("ResponsePanel"), rows_(at<ListView>("listView"), [this](int64_t id) { return makeRow(id); }) {
  set("agreeBtn", texts(Word::agreeToAll));
  set("refuseBtn", texts(Word::refuseAll));
  onTap("agreeBtn", [this] { answerAll(true); });
  onTap("refuseBtn", [this] { answerAll(false); });
  // Both events lead to updateView(), which reads only the list of the current kind.
  bus().addEventListener(GlobalEventType::quickIcon_friend, &ResponsePanel::updateView, this);
  bus().addEventListener(GlobalEventType::quickIcon_team, &ResponsePanel::updateView, this);
  bus().addEventListener(GlobalEventType::tutorial_npcPanelShown, &ResponsePanel::onNpcPanel, this);
}

// If the hero was walking to an NPC, the dialogue would cover the panel. It moves to the front directly after this event.
void ResponsePanel::onNpcPanel(bool isShown) {
  if (isShown) ticks().callAfter(1, &ResponsePanel::moveToFront, this);
}

void ResponsePanel::showKind(ResponseKind::Kind kind) {
  type_ = kind;
  set("titleLabel", texts(kind == ResponseKind::friends ? "ResponsePanel.text1" : "ResponsePanel.text2"));
  // The same player can have sent both kinds of request. A row kept from the other kind would have
  // the same id but answer the wrong request.
  rows_.show({});
  updateView();
}

Ref<Widget> ResponsePanel::makeRow(int64_t userId) {
  auto player = firstWith(models::responseInfoList->getList(type_), userId, &FigurePlayerInfo::userId);
  if (!player) return make<Widget>();
  return make<ResponseItemView>(*player, type_);
}

void ResponsePanel::updateView() {
  std::vector<int64_t> ids;
  for (auto& player : models::responseInfoList->getList(type_)) ids.push_back(player->userId);
  if (ids.empty()) dispose();
  else rows_.show(std::move(ids));
}

void ResponsePanel::answerAll(bool agree) {
  dispose();
  // Goes by the ids shown, so a request that the player has not seen in the list is not answered
  // with the others.
  for (int64_t id : rows_.ids()) models::responseInfoList->answer(type_, id, agree);
}
