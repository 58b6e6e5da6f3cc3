/*
 * Runs the seats of a team lobby: draws who sits where, and turns taps into requests to invite,
 * kick or leave. A list of members replaces the players on the seats, while an invitation only
 * reserves a seat for a limited number of frames. The questions about joining and leaving find the
 * current lobby through `openLobby_`, which the constructor sets, and use it to tell whether the
 * player would leave others behind.
 */
#include "hud/copies/team_seats.h"

#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "data/static/world/effect_template.h"
#include "hud/stand_still.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/figures/standing_figure.h"
#include "ui/kit/windows/alert.h"
#include "world/objects/scene_info.h"

// The language pack contains these captions letter by letter.
static std::string joinTexts(std::initializer_list<int> letters) {
  std::string caption;
  for (int letter : letters) caption += texts("ChaosItemView.text" + std::to_string(letter));
  return caption;
}

// `isCaptain` tells whether the seat is the captain's, not whether the player is the captain.
static std::string leaveCaption(bool isCaptain, bool isOwn) {
  if (isCaptain) return joinTexts({1, 2, 3, 4});
  return isOwn ? joinTexts({14, 15, 3, 4}) : joinTexts({7, 8, 3, 4});
}

TeamSeats::TeamSeats(View& screen, Requests requests) : requests_(std::move(requests)) {
  openLobby_ = this;
  for (int seatNumber = 1; seatNumber <= SEATS; ++seatNumber) {
    auto& view = screen.put<View>(formatText("item%s", seatNumber), "chaosItemView");
    // Stored before updateSeat(), which draws into it. When a seat is emptied or filled later,
    // this pointer is carried over and the other fields are replaced.
    findSeat(seatNumber)->view = &view;
    view.set("text2", texts("ChaosItemView.text6"));
    view.set("inviteLabel", joinTexts({9, 7, 10, 11}));
    view.onTap("board", [this, seatNumber] { onSeatTap(seatNumber); });
    view.onTap("outBtn", [this, seatNumber] { onLeaveTap(seatNumber); });
    updateSeat(seatNumber);
  }
  ticks().addTick(&TeamSeats::tick, this);
}

// Counts seated members only, so a seat that is merely reserved does not make a team.
bool TeamSeats::hasFriends() { return openLobby_ && openLobby_->playerCount() > 1; }

std::string TeamSeats::leaveQuestion() const { return texts(isCaptain() ? "ChaosPanel.text8" : "ChaosPanel.text17"); }

void TeamSeats::askToLeave(std::function<void()> leave) {
  // Also covers the case without a lobby, in which `openLobby_` must not be dereferenced below.
  if (!hasFriends()) return leave();
  Alert::ask(*openLobby_, {.text = openLobby_->leaveQuestion(), .onOk = std::move(leave)});
}

// The inviter waits for an answer, so these questions stay open when the lobby closes or the hero reaches an NPC.
static void askWithTimeout(std::string question, std::function<void()> yes, std::function<void()> no) {
  constexpr int SECONDS = 5;
  static Owner inviter;
  auto alert = Alert::ask(inviter, {.text = std::move(question),
                                    .kind = Alert::CancelOnTimeout,
                                    .timeoutSeconds = SECONDS,
                                    .staysUntilAnswered = true,
                                    .onOk = std::move(yes),
                                    .onCancel = std::move(no)});
  // Clearing the data of the scene is what removes a question that nobody has answered.
  sceneInfo().addEventListener(GlobalEventType::scene_beforeClearData, &Alert::dispose, &*alert);
}

void TeamSeats::askToJoin(std::string question, std::function<void()> accept, std::function<void()> refuse) {
  // `refuse` is needed twice: for a no to this question, and for a no to the next one about
  // leaving the present team.
  askWithTimeout(std::move(question), [accept = std::move(accept), refuse] { askToSwitchTeam(accept, refuse); }, refuse);
}

void TeamSeats::askToSwitchTeam(std::function<void()> join, std::function<void()> refuse) {
  if (!hasFriends()) return join();
  auto switchTeam = [join = std::move(join)] {
    // Asked again, because the team may have broken up or the lobby may have closed while the
    // question was open. The old team is left before the new one is joined.
    if (hasFriends()) openLobby_->requests_.leave();
    join();
  };
  askWithTimeout(openLobby_->leaveQuestion(), switchTeam, std::move(refuse));
}

int TeamSeats::playerCount() const {
  return static_cast<int>(std::ranges::count_if(seats_, [](auto& seat) { return seat.member.has_value(); }));
}

std::vector<int> TeamSeats::freeSeats() const {
  std::vector<int> free;
  // The captain's seat is not offered, even while it is empty.
  for (auto [number, seat] : numbered(seats_))
    if (number != CAPTAIN && !seat.member && !seat.invitedId) free.push_back(number);
  return free;
}

bool TeamSeats::isSeatedOrInvited(int64_t userId) const {
  auto hasPlayer = [userId](auto& seat) { return seat.invitedId == userId || (seat.member && seat.member->userId == userId); };
  return std::ranges::any_of(seats_, hasPlayer);
}

void TeamSeats::updatePlayerInfo(const std::vector<SeatedPlayer>& members) {
  // Resets the members only, so a seat missing from the list keeps its invitation and its
  // remaining frames. A seat that is filled below loses both.
  for (auto& seat : seats_) seat.member.reset();
  for (auto& member : members) {
    auto* seat = findSeat(member.pos);
    if (!seat) continue;
    *seat = {seat->view, member};
    if (isSelf(member.userId)) myPos_ = member.pos;
  }
  // Drawn after all seats are filled, because the buttons of each seat depend on the number of
  // players and on `myPos_`.
  updateSeats();
  if (playerCount() > 1) standStill();
}

void TeamSeats::quitTeam(int seat) {
  if (!findSeat(seat)) return;
  *findSeat(seat) = {findSeat(seat)->view, std::nullopt};
  updateSeats();
}

// Frees the seat unless a friend has taken it: of two friends invited to the same seat, one may refuse after the other has joined.
void TeamSeats::resetInviteStatus(int seat) {
  // Checking for a member matters because quitTeam() empties the seat whoever sits there.
  if (findSeat(seat) && !findSeat(seat)->member) quitTeam(seat);
}

void TeamSeats::updateSeats() {
  for (int seatNumber = 1; seatNumber <= SEATS; ++seatNumber) updateSeat(seatNumber);
}

void TeamSeats::updateSeat(int seatNumber) {
  auto& [view, member, invitedId, reservedFrames] = *findSeat(seatNumber);
  bool isOwn = seatNumber == myPos_;
  std::string name = invitedId ? texts("ChaosPanel.text13") : "";
  if (member) name = member->nick;
  view->set("nameLabel", name);
  view->set("fightLabel", member ? std::to_string(member->combat) : "");
  view->show("text2", member.has_value());
  view->show("inviteImg", !member && !invitedId && isCaptain());
  // A captain can free each taken seat, the own one included, but only once there are at least two
  // players. Others can free only their own seat, even when alone.
  bool canBeFreed = isCaptain() ? playerCount() > 1 : isOwn;
  view->show("outBtn", member && canBeFreed);
  view->set("outBtn", leaveCaption(seatNumber == CAPTAIN, isOwn));
  auto& figureArea = view->at<Widget>("figurePlace");
  // Without this, each update would add another figure or ring on top of the last one.
  clearArea(figureArea);
  // A reserved seat counts as empty here and shows the ring, with only the name label telling that
  // someone is invited.
  if (!member) {
    playEffectOn(figureArea, EffectTemplateList::seatRing);
    return;
  }
  auto player = make<FigurePlayerInfo>();
  player->setCareer(member->career);
  player->setPlayerStyleBin(member->look, false);
  player->setIsHorse(false);
  player->characterInfo->hideWing = true;
  showFigure(figureArea, player->characterInfo);
}

void TeamSeats::onSeatTap(int seatNumber) {
  auto& seat = *findSeat(seatNumber);
  bool isFree = !seat.member && !seat.invitedId;
  // mayInvite() comes last, so it is called only for a captain who taps a free seat.
  if (!isCaptain() || !isFree || !requests_.mayInvite()) return;
  if (models::friendList->getOnlineList().empty()) return notice().showTip(texts(Word::noFriendOnline));
  invitePanel_.open([this, seatNumber](const FriendInfo& player) { return invite(player, seatNumber); });
}

bool TeamSeats::invite(const FriendInfo& player, int seatNumber) {
  constexpr int RESERVED_FRAMES = 600;
  int64_t userId = player.info->userId;
  // Looks at all seats, so that one friend cannot hold two of them.
  if (isSeatedOrInvited(userId)) {
    notice().showTip(texts("SceneTryCopySHInviteItem.text1"));
    return false;
  }
  // The seat is reserved only after the request was accepted. On false nothing has changed, and
  // the list of friends stays open for another choice.
  if (!requests_.invite(player, seatNumber)) return false;
  standStill();
  findSeat(seatNumber)->invitedId = userId;
  // tick() takes one off per call, so the seat is free again after 600 ticks unless the friend has
  // joined by then.
  findSeat(seatNumber)->reservedFrames = RESERVED_FRAMES;
  updateSeat(seatNumber);
  return true;
}

void TeamSeats::onLeaveTap(int seatNumber) {
  auto& member = findSeat(seatNumber)->member;
  // An empty seat has nobody to remove, and the question below needs the member's name.
  if (!member) return;
  if (seatNumber == myPos_)
    Alert::ask(*this, {.text = texts(isCaptain() ? "ChaosItemView.text12" : "ChaosItemView.text13"), .onOk = requests_.leave});
  else
    Alert::ask(*this, {.text = texts("ChaosItemView.text16", escapeMarkup(member->nick)),
                       .onOk = [this, seatNumber] { requests_.kick(seatNumber); }});
}

void TeamSeats::tick() {
  for (int seatNumber = 1; seatNumber <= SEATS; ++seatNumber) {
    int& reservedFrames = findSeat(seatNumber)->reservedFrames;
    // 0 means that no countdown runs. Without this check such seats would count on below 0.
    if (reservedFrames == 0) continue;
    --reservedFrames;
    // Reached once per reservation, on the step from 1 to 0, so the seat is redrawn once and not
    // in each later frame.
    if (reservedFrames == 0) resetInviteStatus(seatNumber);
  }
}
