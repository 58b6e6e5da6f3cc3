// Opens the longest lists that a server may send, and scrolls to their ends. `./bench lists` times their frames.
#include "data/static/goods/goods_template.h"
#include "data/static/people/channel_type.h"
#include "protocol/chat.h"
#include "protocol/leaderboards.h"
#include "sandbox/bag/bag.h"
#include "sandbox/bots/bots.h"
#include "sandbox/friends/friends.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"
#include "tour/kit/screen.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"

namespace tour {
namespace {

constexpr int LIST_LENGTH = 100;
constexpr int CHARACTERS_PER_LINE = 30;

// Returns different characters for each number, so that the client has drawn none of them before.
std::string strangeWords(int number, int characters) {
  constexpr char32_t FIRST_CHARACTER = 0x4E00;
  constexpr int CHARACTER_COUNT = 4000;
  std::string words;
  // The remainder is taken before the multiplication by 5. Number 2 with 30 characters starts at
  // 60 % 4000 * 5 = 300, which is 0x4F2C. The highest character is 0x4E00 + 3999 * 5 = 0x9C1B,
  // still a Chinese one. Lines of 30 characters wrap around within number 133, but a whole line
  // repeats only after 400 numbers.
  for (int i = 0; i < characters; ++i) utf8::append(words, FIRST_CHARACTER + (number * characters + i) % CHARACTER_COUNT * 5);
  return words;
}

// Makes at most LIST_LENGTH drags, so an entry that never appears ends in a failed expectation and
// not in an endless loop.
void scrollUntilSeen(const Target& list, float way, const Target& last) {
  Point middle = middleOf(waitFor(list));
  for (int drags = 0; drags < LIST_LENGTH && !isVisible(last); ++drags) dragAt(middle - Point{0, way / 4}, {0, way});
  EXPECT_SOON(isVisible(last));
}

Target spokenLine(int number) { return text(strangeWords(number, CHARACTERS_PER_LINE)); }

// spokenLine() looks for the same words without the prefix "#05", so a line is found again by its
// number.
Chat lineOf(const sandbox::Hero& speaker, int channel, int number) {
  return {.channel = channel,
          .nick = speaker.name,
          .userId = speaker.id,
          .toUserId = heroId(),
          .message = "#05" + strangeWords(number, CHARACTERS_PER_LINE)};
}

}  // namespace

// Fills the bag on the server with a full stack of each kind of goods, then logs in again so that
// the client starts with the full bag.
SCENARIO(full_bag) {
  for (auto& kind : allTemplates::goodsTemplateList->getTemplates())
    server().world.bag.addAndReturnRest(heroOnServer(), {kind.templateId, kind.maxCount});  // items that do not fit are lost
  EXPECT_SOON(heroOnServer().hero.items.contains(sandbox::Bag::FIRST_BAG_SLOT + heroOnServer().hero.bagSize - 1));
  relogin();
  screenshot("arrived");
  open("playerBtn");
  screenshot("first_page", "baseBag");
  for (int page = 1; page < 12; ++page) drag("cellPage", {-200, 0});
  screenshot("last_page");
}

// Uses a real answer of the server as the pattern for a longer one, so that the fields not set
// here keep real values. The wait for slot5 ensures that this answer has arrived.
SCENARIO(long_ranking) {
  open("rankBtn");
  waitFor("slot5/playerName");
  RankInfoRecord board;
  ByteReader(stage().lastReceived[MessageType::RANK_INFO]).record(board);
  board.pages = LIST_LENGTH / 5;
  board.entries.resize(LIST_LENGTH, board.entries.front());
  for (int rank = 1; auto& entry : board.entries) {
    entry.userName = strangeWords(rank, 6);
    entry.rank = rank;
    ++rank;
  }
  closeAll();
  open("rankBtn");
  tap(named("btn_list_Copy0") / "等级榜");
  heroOnServer().send(MessageType::RANK_INFO, board);
  tap(named("btn_list_Copy0") / "战力榜");
  screenshot("first_page", "slot5/playerName");
  // 19 drags lead from page 1 to page 20, whose fifth row holds rank 20 * 5 = 100.
  for (int page = 1; page < board.pages; ++page) drag("slot3/column2", {-120, 0});
  EXPECT_SOON_EQ(readNumber("slot5/rankLabel"), LIST_LENGTH);
  screenshot("last_page");
}

SCENARIO(full_mail_box) {
  // Sends 99 letters, because the welcome letter already in the box makes the hundredth.
  for (int letter = 1; letter < LIST_LENGTH; ++letter)
    server().world.mail(heroId(), {strangeWords(letter, 8), strangeWords(letter, 100), {{RARE_POTION, 1}}});
  tap("mailIcon");
  screenshot("top", "letterPanel");
  WAIT_UNTIL(count("letterItem") == LIST_LENGTH);
  // Works for either order of the list: if the welcome letter is visible at the top, letter 99
  // must be at the end, otherwise the welcome letter.
  scrollUntilSeen("list_panel_Copy0", 400, isVisible("欢迎来到江湖") ? text(strangeWords(LIST_LENGTH - 1, 8)) : text("欢迎来到江湖"));
  screenshot("bottom");
}

SCENARIO(many_friends) {
  auto& friends = server().world.feature<sandbox::Friends>();
  auto& bots = server().world.bots.roster();
  for (auto& bot : bots)
    if (!friends.areFriends(heroId(), bot.id)) friends.befriend(heroId(), bot.id);
  // Guests with new names fill the list up to 100 after the bots.
  for (int number = 0; friends.friendsOf(heroId()).size() < LIST_LENGTH; ++number)
    friends.befriend(heroId(), Guest(strangeWords(number, 5)).id);
  for (int line = 0; line < LIST_LENGTH; ++line) heroOnServer().send(MessageType::CHAT, lineOf(bots.back(), ChannelType::PRIVATE, line));
  tap("chatIcon");
  screenshot("conversation", "FriendPanel");
  waitFor(named("chatScrollView") / spokenLine(LIST_LENGTH - 1));
  waitSeconds(2);
  Point middle = middleOf(waitFor("itemListView"));
  for (int drags = 0; drags < LIST_LENGTH / 4; ++drags) dragAt(middle - Point{0, 100}, {0, 400});
  screenshot("last_friend");
}

SCENARIO(busy_chat) {
  auto& bots = server().world.bots.roster();
  auto say = [&](size_t line) {
    heroOnServer().send(MessageType::CHAT, lineOf(bots[line % bots.size()], ChannelType::WORLD, static_cast<int>(line)));
  };
  for (size_t line = 0; line < LIST_LENGTH; ++line) say(line);
  tap("chatBtn");
  screenshot("history", "ChatPanelII");
  for (size_t line = LIST_LENGTH; line < 2 * LIST_LENGTH; ++line) {
    say(line);
    waitSeconds(0.3);
  }
  waitFor(named("ChatPanelII") / spokenLine(2 * LIST_LENGTH - 1));
  tap("lockBtn");
  scrollUntilSeen("scrollView", -300, named("ChatPanelII") / spokenLine(LIST_LENGTH));
  screenshot("scrolled_back");
}

}  // namespace tour
