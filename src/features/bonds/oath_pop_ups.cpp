/*
 * Holds the pop-ups for proposing an oath between three players, answering it and leaving it. The
 * proposer fills seats 2 and 3, picks a token and names the group; findObstacle() has to be
 * satisfied before the purse is checked and the player is asked to confirm. The proposal panel
 * stays open after sending and is closed when the server reports success. An asked friend has
 * limited time, and button, close and timeout all end in the same sendAnswer().
 */
#include "features/bonds/oath_pop_ups.h"

#include "core/global_manager.h"
#include "core/markup.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/oath_info.h"
#include "data/model/people/word_filters_info.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/edit_box.h"
#include "engine/scene/sprite.h"
#include "features/bonds/marry_friend_view.h"
#include "features/bonds/marry_ring_tip.h"
#include "hud/copies/team_seats.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/tips/tips_manager.h"

namespace {
// `price` is what the friends who are asked read, in gold. The proposer reads and pays the price in oathTemplateList, which has to be the
// same (docs/server.md).
constexpr struct {
  // The grade is the position in the array counted from 1, so the order of the entries is part of
  // the data: grade 1 is the 999 token and grade 3 the 9999 one.
  const char *titleKey, *file;
  int price;
} TOKENS[BondGradeInfo::GRADES] = {{"OathAcceptPanel.text12", "oath_3.png", 999},
                                   {"OathAcceptPanel.text11", "oath_2.png", 1999},
                                   {"OathAcceptPanel.text10", "oath_1.png", 9999}};

// The numbers belong to seats 1, 2 and 3 in that order and are the text numbers of the female
// titles.
constexpr SeatTitles PROPOSER_SCREEN_TITLES{"OathApplyPanel.text", {11, 15, 13}}, ASKED_SCREEN_TITLES{"OathAcceptPanel.text", {4, 6, 8}};

// Names the members who would remain. There may be none, one or two of them, so the second is read
// only when the list has more than one.
std::string remainingMembersText() {
  auto nicks = models::oathInfo->getOtherTwoName();
  if (nicks.empty()) return "";
  return texts("OathBreakPanel.text8", nicks.size() == 1 ? nicks[0] : nicks[0] + "、" + nicks[1]);
}
}  // namespace

// Adds the sex to the seat's number. On the proposer's screen seat 2 has 15, so a result of 0
// gives "OathApplyPanel.text15" and 1 gives "OathApplyPanel.text16". Seats count from 1.
std::string SeatTitles::title(int seat, Career career) const {
  return texts(formatText("%s%s", keyPrefix, sisterNumbers[seat - 1] + CareerType::getSexByCareer(career)));
}

// A grade without a template row opens nothing and is only logged.
void showOathTokenTip(int grade) {
  if (auto* token = allTemplates::oathTemplateList->getTemplate(grade))
    globalManager.tipsManager->open<MarryRingTip>(*token, MarryRingTip::token);
  else logLine("未找到结义信物信息");
}

OathApplyPanel::OathApplyPanel() : ProposalPanel("OathPanl") {
  constexpr Colour SHADE{0, 0, 0, 150};
  makeFullScreen(SHADE);
  showArt("bg", "outPic/oathBy.png");
  put<BondSeatView>("seat1").showPlayer(selfInfo().nick, selfInfo().career, PROPOSER_SCREEN_TITLES.title(1, selfInfo().career));
  addSeat(2, second_, "dropDownImg_2", "MarryApplyPanel.text3");
  addSeat(3, third_, "dropDownImg", "OathApplyPanel.text10");
  // The title and picture come from TOKENS, but the price from the template, which is also what
  // sendProposal() checks. A grade without a row is not offered.
  for (auto [grade, token] : numbered(TOKENS))
    if (auto* row = allTemplates::oathTemplateList->getTemplate(grade)) addOffer(grade, texts(token.titleKey), token.file, row->price);
  nameInput_ = &put<EditBox>(
      "namePlace",
      EditBox::Options{.w = 210, .h = 44, .maxChars = 36, .fontSize = 18, .board = true, .hint = texts("OathApplyPanel.text3")});
  nameInput_->name("nameInput");
  setCaptions(*this, {{"noteLabel1", "OathApplyPanel.text17"}, {"noteLabel2", "OathApplyPanel.text18"}, {"okBtn", "OathApplyPanel.text1"}});
  onTap("okBtn", [this] { sendProposal(); });
}

// Sets up one friend's seat. `member` is second_ or third_, so a pick writes straight into the
// panel's own field. The lambda may hold references to it and to the view because MarryFriendView
// drops the callback once this panel has closed.
void OathApplyPanel::addSeat(int seat, Member& member, std::string_view button, std::string_view emptyKey) {
  auto& view = put<BondSeatView>(formatText("seat%s", seat));
  view.showPlayer(texts(emptyKey));
  auto choose = [seat, &member, &view](const BasePlayerInfo& player) {
    // The level and nick are kept along with the id because findObstacle() needs them for its
    // level check and message.
    member = {player.userId, player.nick, player.level};
    view.showPlayer(player.nick, player.career, PROPOSER_SCREEN_TITLES.title(seat, player.career));
  };
  // The online friends are fetched at each tap, so someone who has just logged in can be picked
  // without reopening the panel.
  onTap(button,
        [this, choose] { MarryFriendView::letPlayerPick(*this, models::friendList->getOnlineList(), "OathApplyPanel.text9", choose); });
}

std::string OathApplyPanel::groupName() { return nameInput_->text(); }

// Returns finished text rather than a key, since one message begins with a friend's nick; empty
// text means that nothing stands in the way. Missing friends are looked for before duplicates, as
// two empty seats both have the id 0 and would otherwise be reported as the same person.
std::string OathApplyPanel::findObstacle() {
  if (groupName().empty()) return texts("OathApplyPanel.text5");
  if (!models::wordFiltersInfo->checkName(groupName())) return texts(Word::nameHasWrongCharacters);
  if (second_.userId == 0 || third_.userId == 0) return texts("OathApplyPanel.text6");
  if (second_.userId == third_.userId) return texts("OathApplyPanel.text7");
  // The nick was chosen by a player, so it is escaped to keep its characters from being read as
  // markup in the tip.
  for (auto* member : {&second_, &third_})
    if (member->level < NewModuleLevelConfig::oathLevel) return escapeMarkup(member->nick) + texts("OathApplyPanel.text8");
  return "";
}

void OathApplyPanel::sendProposal() {
  if (auto obstacle = findObstacle(); !obstacle.empty()) return notice().showTip(obstacle);
  auto* token = allTemplates::oathTemplateList->getTemplate(grade());
  if (!token || !purse::check({PayType::GOLD, token->price})) return;
  // Does not close the panel. If the server refuses, the names and the group's title are still
  // there to be corrected.
  auto propose = [this] { BondMessageSender::sendOath({second_.userId, third_.userId, grade(), groupName()}); };
  Alert::ask(*this, {.text = texts("OathApplyPanel.text19", token->price), .onOk = propose});
}

// The three seats look the same to all members: the proposer sits in seat 1 and the two friends in
// 2 and 3. With position 3 the player takes seat 3 and the other friend seat 2; otherwise it is
// the other way round.
OathAcceptPanel::OathAcceptPanel(const OathProposal& proposal) : PopUp("OathAcceptPanel"), proposal_(proposal) {
  showArt("bg", "outPic/oathBy.png");
  set("askLabel", proposal.userId1Name, texts("OathAcceptPanel.text13", proposal.name));
  bool isThirdSeat = proposal.position == 3;  // the player's own seat
  showSeat(1, proposal.userId1Name, proposal.userId1Caree);
  showSeat(isThirdSeat ? 2 : 3, proposal.userId2Name, proposal.userId2Caree);
  showSeat(isThirdSeat ? 3 : 2, selfInfo().nick, selfInfo().career);
  // findNth() counts from 1 like the grades. For an unknown type the token is left out, but the
  // proposal can still be answered.
  if (auto* token = findNth(TOKENS, proposal.type)) {
    // The last argument marks the price as paid by someone else, since the proposer pays for the
    // token.
    put<BondGradeView>("grade", proposal.type, texts(token->titleKey), token->file, token->price, true);
    onTap("grade", [grade = proposal.type] { showOathTokenTip(grade); });
  }
  set("juJueBtn", texts("OathAcceptPanel.text1"));
  set("acceptBtn", texts("OathAcceptPanel.text2"));
  for (auto* button : {"juJueBtn", "closeBtn"}) onTap(button, [this] { sendAnswer(false); });
  onTap("acceptBtn", [this] { sendAnswer(true); });
  // The remaining seconds are written on the refusal button, because refusing is what happens when
  // they run out.
  countDown_.start(
      OathProposal::ANSWER_SECONDS, [this](int secondsLeft) { set("juJueBtn", texts("OathAcceptPanel.text3"), secondsLeft); },
      [this] { sendAnswer(false); });
}

void OathAcceptPanel::showSeat(int seat, const std::string& nick, Career career) {
  put<BondSeatView>(formatText("seat%s", seat)).showPlayer(nick, career, ASKED_SCREEN_TITLES.title(seat, career));
}

void OathAcceptPanel::sendAnswer(bool accept) {
  // Stopped first, so that the countdown cannot send a refusal after the player has answered.
  countDown_.stop();
  // The position from the proposal is sent back with the answer.
  BondMessageSender::repleyOath({proposal_.userId1, accept, proposal_.position});
  dispose();
  if (accept && !TeamSeats::hasFriends()) globalManager.uiPanelContainer->close();
}

// Fills three of the four lines that BreakPanel offers; the last stays empty. The copper price is
// shown in units of 10000, so 50000 would appear as 5.
OathBreakPanel::OathBreakPanel()
    : BreakPanel({.title = texts("OathBreakPanel.text1"),
                  .names = remainingMembersText(),
                  .lines = {texts("OathBreakPanel.text2"),
                            std::to_string(OathTemplateInfo::COPPER_TO_LEAVE / 10000) + texts("OathBreakPanel.text4"),
                            texts("OathBreakPanel.text3")},
                  .accept = texts("OathBreakPanel.text5"),
                  .refuse = texts("OathBreakPanel.text6")}) {
  onTap("acceptBtn", [this] {
    // Leaving costs copper. If the check fails, nothing is sent and the pop-up stays open.
    if (!purse::check({PayType::COPPER, OathTemplateInfo::COPPER_TO_LEAVE})) return;
    BondMessageSender::divorceOath();
    dispose();
  });
}
