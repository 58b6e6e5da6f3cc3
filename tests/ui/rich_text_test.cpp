/*
 * Checks how markup is parsed into pieces of text, colour, links and faces, and how a label lays
 * these pieces out in lines. The parser tests turn the pieces back into a short string with
 * describe(), so one comparison covers a whole parse. The chat tests add the sender's name and
 * time around a message and look at the result as pieces and as a label. The label tests then
 * check wrapping and taps on links, and a picture shows the colours on a light and a dark ground.
 */
#include "ui/kit/text/rich_text.h"

#include "core/markup.h"
#include "core/trigger_type.h"
#include "data/model/hero/player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/people/channel_type.h"
#include "engine/base/text.h"
#include "engine/scene/label.h"
#include "tests/support/game_data.h"
#include "tests/support/screen_test.h"
#include "ui/kit/palette.h"
#include "ui/kit/text/chat_line.h"
#include "ui/kit/text/rich_label.h"

// The pieces in a short form: text, <red>text</>, [link], #emoji, | for a line break.
static std::string describe(const std::vector<RichPiece>& pieces) {
  // Pure red is the one colour that gets a mark. Others print like plain text, so the green b of
  // the fourth case below has none.
  std::string all;
  for (const RichPiece& piece : pieces) {
    std::string body = piece.text;
    if (piece.kind == RichPiece::Break) body = "|";
    if (piece.kind == RichPiece::Face) body = "#" + std::to_string(piece.face);
    if (piece.kind == RichPiece::Icon) body = "badge";
    // Colour goes on before the link brackets, so a red link reads [<red>b</>].
    if (piece.colour == Colour{255, 0, 0}) body = "<red>" + body + "</>";
    all += piece.trigger ? "[" + body + "]" : body;
  }
  return all;
}
static std::string describe(std::string_view text, Links links = Links::All) { return describe(parseRichText(text, links)); }

TEST(RichText, MarkupIsParsedOnceFromLeftToRight) {
  // Colours nest: in the fourth case the [-] after b returns to red, so c is red and d is plain. A
  // link starts its colours anew: c in the seventh case is not red, although the text before the
  // link is. #99 and #5a become face 0, while #5x stays text, as does a link without its closing
  // brace.
  struct {
    const char *text, *pieces;
  } cases[] = {
      {"plain", "plain"},
      {"a[0xff0000]b[-]c", "a<red>b</>c"},
      {"[0xFF0000]a#05\nb", "<red>a</><red>#5</><red>|</><red>b</>"},  // a colour that is not closed lasts to the end
      {"[0xff0000]a[0x00ff00]b[-]c[-]d", "<red>a</>b<red>c</>d"},
      {"#00#99#5a#5x", "#0#0#0#5x"},
      {"{7$2003$0$sword$5001}!", "[sword]!"},
      {"[0xff0000]a{7$2003$0$[0xff0000]b[-]c$1}", "<red>a</>[<red>b</>][c]"},
      {"{7$2003$0$a", "{7$2003$0$a"},
      {"{nothing}[-] [0xff]", "[-] [0xff]"},
      {"{9$901$0$ $5$0$0$0}", "[badge]"},
  };
  for (auto& each : cases) EXPECT_EQ(describe(each.text), each.pieces) << each.text;
  // Escaped text comes out as it was written, even if it holds braces, a dollar sign and a face
  // code.
  EXPECT_EQ(describe("{7$20011$0$" + escapeMarkup("{a$#05}") + "$1}"), "[{a$#05}]");
}

TEST(RichText, LinksWrittenByPlayersOnlyShowSomethingOrWalk) {
  // A refused link keeps its text and loses its trigger, so x appears without brackets. The first
  // number alone does not decide: {3$1300} is kept and {3$103} is not.
  struct {
    const char* text;
    bool link;
  } cases[] = {
      {"{7$2002$0$x$1$2}", true},   {"{7$2003$0$x$1}", true},  {"{7$20011$0$x$1}", true},
      {"{3$1300$0$x$1$2$3}", true}, {"{5$1502$0$x}", false},   {"{5$3001$0$x$1}", false},
      {"{3$103$0$x$1}", false},     {"{2$1640$0$x$1}", false}, {"{9$903$0$x$0}", false},
  };
  for (auto& each : cases) EXPECT_EQ(describe(each.text, Links::FromPlayers), each.link ? "[x]" : "x") << each.text;
  EXPECT_EQ(describe("{5$1502$0$x}", Links::None), "x");
}

TEST(RichText, AnExtremeNumberInALinkIsHarmless) {
  GoodsTemplateInfo sword;
  sword.templateId = 5001;
  sword.quality = 6;
  fill(*allTemplates::goodsTemplateList, {sword});
  // 2147483647 is the largest 32-bit int, so adding to it would overflow. The expected colour is
  // that of quality 0, although the template has quality 6.
  EXPECT_EQ(parseRichText("{7$2002$0$x$1$2$5001$2147483647}")[0].colour, ColorType::getColorByQuality(0));
}

struct ChatLineTest : ScreenTest {};

TEST_F(ChatLineTest, LinksWorkInTheNameButNotInTheMessage) {
  // The badge typed into the message shrinks to its text, a single space, which is the one before
  // "hi". The badge in front of the name therefore does not come from the message.
  auto line = make<ChatItemInfo>(ChannelType::PRIVATE, "{9$903$0$ $0$0$0$0}hi {5$3001$0$gift$1$2$3}#02");
  line->time = "12:00";
  line->playerInfo = make<BasePlayerInfo>();
  line->playerInfo->userId = 7;
  line->playerInfo->nick = "{a$b}";
  line->playerInfo->vipLevel = 3;
  EXPECT_EQ(describe(chatLine(*line)), "[badge][{a$b}]:12:00| hi gift#2");
}

TEST_F(ChatLineTest, ContinuedLinesAreIndentedSoThatTheyDoNotLookLikeSystemMessages) {
  auto line = make<ChatItemInfo>(ChannelType::WORLD, "\n【系统】停服维护，请下线。\n【系统】停服维护");
  constexpr float WIDTH = 150;
  auto label = chatLabel(*line, WIDTH);
  // y grows upwards, so this is the y of the first line. In the loop a part may start at x = 0 on
  // that line, and on lower lines it must be moved in.
  float top = label->size().h - RichLabel::LINE_HEIGHT;
  for (auto& part : label->children()) {
    EXPECT_EQ(part->x() > 0, part->y() < top);
    EXPECT_LE(part->x() + part->size().w, WIDTH);
  }
  EXPECT_GE(label->size().h, 5 * RichLabel::LINE_HEIGHT);
}

struct RichLabelTest : HeadlessTest {
  // Handlers outlive the fixture. One that captures a local variable by reference, like run below,
  // would dangle in the next test.
  ~RichLabelTest() override { triggers().clear(); }
};

TEST_F(RichLabelTest, WrapsTextButKeepsWordsAndPunctuationTogether) {
  // A character is 18 wide, so 54 holds three. A comma may not begin a line and takes 三 down with
  // it. The slashes separate labels, not lines: in the second case 三 still stands on the first
  // line, but is a label of its own because it is red.
  struct {
    const char* text;
    float width;
    const char* lines;
  } cases[] = {
      {"一二三四五", 54, "一二三/四五"}, {"一二[0xff0000]三四[-]五", 54, "一二/三/四/五"},  // each colour is a separate label
      {"一二三，四", 54, "一二/三，四"}, {"一二 1200 三", 90, "一二 /1200 三"},
      {"\n一\n\n二\n", 54, "一/二"},
  };
  for (auto& each : cases) {
    auto label = make<RichLabel>(each.text, each.width);
    std::string lines;
    for (auto& child : label->children()) lines += (lines.empty() ? "" : "/") + dynamic_cast<Label&>(*child).text();
    EXPECT_EQ(lines, each.lines) << each.text;
  }
  // Breaks at both ends are dropped, but the empty line in the middle counts, which makes three
  // lines.
  EXPECT_EQ(make<RichLabel>("\n一\n\n二\n", 54)->size(), (Size{18, 3 * RichLabel::LINE_HEIGHT}));
}

TEST_F(RichLabelTest, AWrappedLinkWorksOnBothLines) {
  std::vector<int64_t> run;
  triggers().setHandler(TriggerEventType::tips, [&](const TriggerInfo& trigger) { run.push_back(trigger.param(1)); });
  // Three characters fit in a line, so the link is split into 二三 and 四. Both labels must carry the
  // trigger, hence two runs with 5001.
  auto label = make<RichLabel>("一{7$2003$0$二三四$5001}五六七八", 54);
  label->position(100, 100);
  scene().add(*label);
  for (auto& piece : std::vector(label->children())) finger.tap(dynamic_cast<Widget&>(*piece));
  EXPECT_EQ(run, (std::vector<int64_t>{5001, 5001}));
}

TEST(RichTextPicture, OnIvoryAndNight) {
  checkScreenPicture("rich_text", {}, [] {
    std::string chat =
        "{9$902$0$ $0$0$0$0}{9$903$0$ $0$0$0$0}{9$901$0$ $12$0$0$0}{7$20011$0$青云剑客$1}: "
        "谁有[0x34c1ec]玄铁剑[-]？来{3$1300$0$洛阳城(32,18)$1}找我 #01#02，"
        "Alice 出价 [0xffa200]12000[-] 铜币。[0xff0000]限时[-][0xffffff]普通[-][0x28b728]优秀[-][0xf000d6]史诗[-][0x0000ff]天蓝[-]\n";
    // Face codes have two digits, so 7 is written as #07 and 12 as #12.
    for (int face = 1; face <= 35; ++face) chat += formatText("#%s%s", face / 10, face % 10);
    float y = 0;
    for (auto [ground, text] : {std::pair{palette::ivory, palette::ink}, std::pair{Colour::hex(0x1B2430), palette::ivory}}) {
      auto board = make<Layout>();
      board->fill(ground);
      board->size(app().windowSize().w, 320);
      // std::exchange hands the first board 0 and leaves 320 for the second, which puts one above
      // the other.
      board->y(std::exchange(y, 320));
      auto label = make<RichLabel>(chat, 480, text);
      label->position(30, 40);
      board->add(*label);
      app().scene()->add(*board);
    }
  });
}
