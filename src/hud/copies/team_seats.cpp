#include "hud/copies/team_seats.h"

#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "hud/stand_still.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/figures/standing_figure.h"
#include "ui/kit/windows/alert.h"
#include "world/objects/scene_info.h"

// The language pack contains these captions letter by letter.
static std::string seatCaption(std::initializer_list<int> letters) {
  std::string caption;
  for (int letter : letters) caption += texts("ChaosItemView.text" + std::to_string(letter));
  return caption;
}

static WeakRef<TeamSeats> openSeats;

TeamSeats::TeamSeats(View& screen, Requests requests) : requests_(std::move(requests)) {
  openSeats = this;
  for (int number = 1; number <= SEATS; ++number) {
    auto& view = *(find(number)->view = &screen.put<View>(filled("item%s", number), "chaosItemView"));
    view.set("text2", texts("ChaosItemView.text6"));
    view.set("inviteLabel", seatCaption({9, 7, 10, 11}));
    view.onTap("board", [this, number] { tapSeat(number); });
    view.onTap("outBtn", [this, number] { tapLeave(number); });
    draw(number);
  }
  ticks().addTick(&TeamSeats::tick, this);
}

bool TeamSeats::holdFriends() { return openSeats && openSeats->playerCount() > 1; }

std::string TeamSeats::leavingText() const { return texts(isCaptain() ? "ChaosPanel.text8" : "ChaosPanel.text17"); }

void TeamSeats::askToLeave(std::function<void()> leave) {
  if (!holdFriends()) return leave();
  Alert::ask(*openSeats, {.text = openSeats->leavingText(), .onOk = std::move(leave)});
}

// The inviter waits for an answer, so these questions stay open when the lobby closes or the hero reaches an NPC.
static void askForInviter(std::string question, std::function<void()> yes, std::function<void()> no) {
  constexpr int SECONDS = 5;
  static Owner inviter;
  auto alert = Alert::ask(inviter, {.text = std::move(question),
                                    .kind = Alert::Declining,
                                    .seconds = SECONDS,
                                    .staysWithScene = true,
                                    .onOk = std::move(yes),
                                    .onCancel = std::move(no)});
  sceneInfo().addEventListener(GlobalEventType::scene_beforeClearData, &Alert::dispose, &*alert);
}

void TeamSeats::askToJoin(std::string question, std::function<void()> accept, std::function<void()> refuse) {
  askForInviter(std::move(question), [accept = std::move(accept), refuse] { askToChange(accept, refuse); }, refuse);
}

void TeamSeats::askToChange(std::function<void()> join, std::function<void()> refuse) {
  if (!holdFriends()) return join();
  auto change = [join = std::move(join)] {
    if (holdFriends()) std::function(openSeats->requests_.leave)();  // called through a copy, because leaving destroys the seats
    join();
  };
  askForInviter(openSeats->leavingText(), change, std::move(refuse));
}

int TeamSeats::playerCount() const {
  return static_cast<int>(std::ranges::count_if(seats_, [](auto& seat) { return seat.member.has_value(); }));
}

std::vector<int> TeamSeats::freeSeats() const {
  std::vector<int> free;
  for (int number = CAPTAIN + 1; number <= SEATS; ++number)
    if (auto& seat = seats_[static_cast<size_t>(number - 1)]; !seat.member && !seat.invited) free.push_back(number);
  return free;
}

bool TeamSeats::has(int64_t userId) const {
  return std::ranges::any_of(seats_,
                             [userId](auto& seat) { return seat.invited == userId || (seat.member && seat.member->userId == userId); });
}

void TeamSeats::updatePlayerInfo(const std::vector<SeatedPlayer>& members) {
  for (auto& seat : seats_) seat.member.reset();
  for (auto& member : members) {
    auto* seat = find(member.pos);
    if (!seat) continue;
    *seat = {seat->view, member};
    if (isSelf(member.userId)) myPos_ = member.pos;
  }
  for (int number = 1; number <= SEATS; ++number) draw(number);
  if (playerCount() > 1) standStill();
}

void TeamSeats::quitTeam(int seat) {
  if (!find(seat)) return;
  *find(seat) = {find(seat)->view, std::nullopt};
  for (int number = 1; number <= SEATS; ++number) draw(number);
}

// Frees the seat unless a friend has taken it: of two friends invited to the same seat, one may refuse after the other has joined.
void TeamSeats::resetInviteStatus(int seat) {
  if (find(seat) && !find(seat)->member) quitTeam(seat);
}

void TeamSeats::draw(int number) {
  constexpr int EMPTY_SEAT = 1075;
  auto& [view, member, invited, lock] = *find(number);
  bool own = number == myPos_;
  view->set("nameLabel", member ? member->nick : invited ? texts("ChaosPanel.text13") : "");
  view->set("fightLabel", member ? std::to_string(member->combat) : "");
  view->show("text2", member.has_value());
  view->show("inviteImg", !member && !invited && isCaptain());
  view->show("outBtn", member && (isCaptain() ? playerCount() > 1 : own));
  view->set("outBtn", number == CAPTAIN ? seatCaption({1, 2, 3, 4}) : own ? seatCaption({14, 15, 3, 4}) : seatCaption({7, 8, 3, 4}));
  auto& place = view->at<Widget>("figurePlace");
  emptied(place);
  if (!member) return void(playEffectOn(place, EMPTY_SEAT));
  auto player = make<FigurePlayerInfo>();
  player->setCareer(member->career);
  player->setPlayerStyleBin(member->look, false);
  player->setIsHorse(false);
  player->characterInfo->hideWing = true;
  showFigure(place, player->characterInfo);
}

void TeamSeats::tapSeat(int number) {
  if (!isCaptain() || find(number)->member || find(number)->invited || !requests_.mayInvite()) return;
  if (models::friendList->getOnlineList().empty()) return notice().tip(texts("ChaosPanel.text11"));
  invitePanel_.open([this, number](const FriendInfo& whom) { return invite(whom, number); });
}

bool TeamSeats::invite(const FriendInfo& whom, int number) {
  constexpr int LOCK = 600;  // frames for which the seat stays reserved for the invited friend
  int64_t userId = whom.info->userId;
  if (has(userId)) return notice().tip(texts("SceneTryCopySHInviteItem.text1")), false;
  if (!requests_.invite(whom, number)) return false;
  standStill();
  find(number)->invited = userId;
  find(number)->lock = LOCK;
  draw(number);
  return true;
}

void TeamSeats::tapLeave(int number) {
  auto& member = find(number)->member;
  if (!member) return;
  if (number == myPos_)
    Alert::ask(*this, {.text = texts(isCaptain() ? "ChaosItemView.text12" : "ChaosItemView.text13"), .onOk = requests_.leave});
  else
    Alert::ask(*this,
               {.text = texts("ChaosItemView.text16", escapeMarkup(member->nick)), .onOk = [this, number] { requests_.kick(number); }});
}

void TeamSeats::tick() {
  for (int number = 1; number <= SEATS; ++number)
    if (int& lock = find(number)->lock; lock > 0 && --lock == 0) resetInviteStatus(number);
}
