/*
 * Lays players out in rows of two cards. show() stores the players and passes the list the index
 * of the first player of each row; buildRow() makes the cards from that index, and select() moves
 * the highlight.
 */
#include "ui/kit/people/friend_cards.h"

#include <algorithm>

#include "data/static/hero/career_type.h"

FriendCards::FriendCards(ListView& list, AddButton addButton)
    : addButton_(std::move(addButton)), rows_(list, [this](int64_t first) { return buildRow(static_cast<size_t>(first)); }) {}

void FriendCards::show(std::vector<Ref<BasePlayerInfo>> players) {
  players_ = std::move(players);
  std::vector<int64_t> firsts;
  // Five players give the rows 0, 2 and 4; the last one holds a single card.
  for (int64_t first = 0; first < std::ssize(players_); first += 2) firsts.push_back(first);
  rows_.show(firsts);
}

Ref<Widget> FriendCards::buildRow(size_t first) {
  auto row = make<Layout>();
  row->size(720, 114);
  for (size_t i = first; i < std::min(first + 2, players_.size()); ++i) {
    auto& player = *players_[i];
    auto card = make<View>("chaosInviteItem");
    card->showFrame("headIcon", CareerType::getHeadPath(player.career));
    card->set("nameLabel", player.nick);
    card->set("levelLabel", "Lv.", player.level > 0 ? std::to_string(player.level) : "??");
    card->set("vipLabel", player.vipLevel);
    for (auto* vip : {"vipIcon", "vipLabel"}) card->show(vip, player.vipLevel > 0);
    // Captured by plain reference: a counted one in the card's own handler would keep the card
    // alive.
    card->onTap("board", [this, &view = *card] { select(view); });
    addButton_(*card, i);
    card->x(i == first ? 0.f : 360.f);
    row->add(*card);
    if (i == 0) select(*card);
  }
  return row;
}

void FriendCards::select(View& card) {
  // The weak reference is empty if the highlighted card has been destroyed.
  if (selected_) selected_->show("ImageView_444208", false);
  card.show("ImageView_444208", true);
  selected_ = card;
}
