/*
 * Lays out players as cards, two to a row, and keeps one highlighted. show() identifies each row
 * by the index of its first player; from that, buildRow() makes one or two cards and lets finish_
 * complete each of them.
 */
#include "ui/kit/shared/friend_cards.h"

#include <algorithm>

#include "data/static/hero/career_type.h"

FriendCards::FriendCards(ListView& list, Finish finish)
    : finish_(std::move(finish)), rows_(list, [this](int64_t first) { return buildRow(static_cast<size_t>(first)); }) {}

void FriendCards::show(std::vector<Ref<BasePlayerInfo>> players) {
  players_ = std::move(players);
  std::vector<int64_t> firsts;
  // Five players give the rows 0, 2 and 4, the last with a single card.
  for (int64_t first = 0; first < std::ssize(players_); first += 2) firsts.push_back(first);
  rows_.show(firsts);
}

Ref<Widget> FriendCards::buildRow(size_t first) {
  auto row = make<Layout>();
  row->size(720, 114);
  for (size_t i = first; i < std::min(first + 2, players_.size()); ++i) {
    auto& who = *players_[i];
    auto card = make<View>("chaosInviteItem");
    card->frame("headIcon", CareerType::getHeadPath(who.career));
    card->set("nameLabel", who.nick);
    card->set("levelLabel", "Lv.", who.level > 0 ? std::to_string(who.level) : "??");
    card->set("vipLabel", who.vipLevel);
    for (auto* vip : {"vipIcon", "vipLabel"}) card->show(vip, who.vipLevel > 0);
    card->onTap("board", [this, &view = *card] { select(view); });
    finish_(*card, i);
    card->x(i == first ? 0.f : 360.f);
    row->add(*card);
    if (i == 0) select(*card);
  }
  return row;
}

void FriendCards::select(View& card) {
  // The reference is weak, so a highlighted card that has gone with its row is skipped.
  if (selected_) selected_->show("ImageView_444208", false);
  card.show("ImageView_444208", true);
  selected_ = card;
}
