/*
 * Turns the name of a picture into the finished picture. drawPicture() finds the row of KINDS that
 * fits the name and calls its function with the name and a size. Many rows pass straight on to
 * drawing functions from other headers, while the helpers here combine emblems, reliefs and lines
 * into icons, cards, stars and a stage. Numbers within a name often select a colour or a sign from
 * a constant list, with a remainder to wrap them into its range, so the length of a list and the
 * remainder in its row belong together.
 */
#include "pictures/kinds.h"

#include "pictures/bonds.h"
#include "pictures/effects.h"
#include "pictures/emblems.h"
#include "pictures/forge.h"
#include "pictures/home.h"
#include "pictures/pieces.h"
#include "pictures/world/figure.h"

namespace art {

namespace {

// The outline is chosen by the part of the name that tells the shape: a box, a triangle, a
// rhombus, or a circle for anything else, which is how names with "yuanxing_" get theirs. The
// tests run from top to bottom, so a name with several of these words takes the first one. The
// coordinates are for a field of 40 x 40.
const char* spiritStoneShape(const Name& name) {
  if (name.has("fang")) return "B6 6 28 28 3";
  if (name.has("sanjiao")) return "M20 4 L37 35 L3 35Z";
  if (name.has("ling")) return "M20 2 L35 20 L20 38 L5 20Z";
  return "O20 20 16";
}

// The number in the name is the stone's stage, and determines the colour.
Picture spiritStone(const Name& name) {
  // The outlines are used without scaling, so this size and the coordinates in spiritStoneShape()
  // have to change together.
  Picture p(40, 40);
  // The remainder makes the colours repeat after seven stages: stage 3 takes entry 3, stage 7
  // entry 0 and stage 8 entry 1.
  drawRelief(p.pen(), outline(spiritStoneShape(name)), QUALITY_COLOURS[name.number() % 7]);
  return p;
}

// The colour of a gem depends on the attribute that it raises.
Name jewelSign(int attribute) {
  // Attribute 1 is red and 2 is blue. Any other number, 0 included, gives green, so that an
  // unexpected number still has a picture. The result is a name for drawEmblem() to match, not a
  // drawing.
  if (attribute == 1) return Name("red jewel");
  return Name(attribute == 2 ? "blue jewel" : "green jewel");
}

// Emblems for the posts (offices that players win in a fight), the highest post first.
constexpr const char* POST_SIGNS[] = {"crown", "star", "sword", "thunder", "shield", "fire"};
// The index is the last digit of the picture's number modulo 3, so the entries are not in the
// order of the numbers: 1 shows the potential pill, 2 the growth pill, and 3 wraps to entry 0, the
// ascension pill. A new entry at the front would shift the others.
constexpr const char* PILL_SIGNS[] = {"comet", "紫潜能丹", "gourd"};  // emblems for a companion's pills: ascension, potential, growth
// Here, too, the last digit modulo 3 is the index: 1 gives the sword, 2 the staff and 3 the bow.
// The tens don't change the sign but the colour, because numbers above 10 are drawn on gold
// instead of jade. So 2 is a staff on jade and 12 a staff on gold.
constexpr const char* CAREER_SIGNS[] = {"bow", "sword", "staff"};
// Emblems for the entries in the menu about another player.
constexpr const char* PLAYER_MENU_SIGNS[] = {"gift", "gift", "friend", "flag", "sword", "chat", "cross", "book"};

// Seven entries for a remainder of 7 in the row "icon/ui_viptips". If the list gets shorter, that
// row reads past its end, and if it gets longer, the new entries are not reached until the
// remainder grows. Numbers 6 and 7 look alike, because 7 wraps to entry 0 and both entries are
// crowns.
constexpr const char* PRIVILEGE_SIGNS[] = {"crown", "ring", "necklace", "lantern", "fan", "pagoda", "crown"};
// Ten entries for a remainder of 10, while the colour is the number modulo 5, plus 1, which leaves
// out the quality colour at entry 0. Number 7 is a shell in colour 3. Since 10 is a multiple of 5,
// number 17 looks just the same, and a sign always comes in one colour.
constexpr const char* ACCESSORY_SIGNS[] = {"crown", "amulet", "fan", "feather", "leaf", "lotus", "lantern", "shell", "lock", "gem"};

// A row of the table: `words` are separated by blanks, and one of them in the name is enough.
// `draw` is a plain function pointer, so the lambdas in the rows can't capture anything and get
// what they need through their two parameters. A row whose expression uses `size` must also give a
// usual size, because otherwise a caller without a wish would make it draw a picture of 0 x 0.
struct Kind {
  const char* words;
  Picture (*draw)(const Name&, Size);
  Size usual = {};  // used if the caller wants no other size; {} if the picture has a fixed one
};

// The emblem takes seven eighths of the side, and the margin leaves room for its dark outline,
// which goes beyond the shape. At 64 pixels the emblem is 56 wide, with 4 pixels left on each
// side. Dividing by 2. instead of 2 keeps the middle exact for odd sizes.
Picture icon(const Name& name, int size) {
  Picture p(size, size);
  drawEmblem(p.pen(), name, size / 2., size / 2., size * .875);
  return p;
}

// Three stars for the three steps of a stage. The first `reached` of them are bright, the others faint.
Picture stageStars(int reached) {
  // Three fields of 22 pixels side by side make the width of 66, with their middles at 11, 33 and
  // 55. Another number of stars needs another width.
  Picture p(66, 24);
  for (int i = 0; i < 3; ++i) {
    // An emblem consists of overlapping layers, a dark outline below and reliefs above. The group
    // collects them first, so that the finished star fades as a whole. If the layers faded one by
    // one, the outline would show through the gold.
    cairo_push_group(p.pen());
    drawEmblem(p.pen(), Name("gold star"), 11 + 22 * i, 12, 22);
    cairo_pop_group_to_source(p.pen());
    // With `reached` = 2, stars 0 and 1 are bright and star 2 is faint. 0 leaves the three faint,
    // and 3 or more makes them bright, so the number needs no check.
    cairo_paint_with_alpha(p.pen(), i < reached ? 1 : .22);
  }
  return p;
}

// A card with a golden frame 9 pixels inside its edge. The frame's measures are fixed and don't
// grow with the card, so both sides must be well over 18 pixels, or nothing remains of the inner
// box.
Picture playingCard(Colour colour, const std::string& sign, Size size) {
  Picture p(size.w, size.h);
  drawRelief(p.pen(), box(2, 2, size.w - 4, size.h - 4, 10), colour, 2, 1.6);
  drawLine(p.pen(), box(9, 9, size.w - 18, size.h - 18, 6), fade(gold, .9), 1.5);
  // Cards without a sign stay blank. The test is necessary, because drawEmblem() always draws
  // something and would fall back on the hash for a name that fits no emblem. The sign is 60 wide
  // on any card.
  if (!sign.empty()) drawEmblem(p.pen(), Name(sign), size.w / 2., size.h / 2., 60);
  return p;
}

// A round stone floor in a landscape. In a replay, the fighters stand on it 370 pixels from the top.
Picture fightingStage(const Name& name) {
  Picture p = meadow(name, 960, 640, 296);
  cairo_t* pen = p.pen();
  // The shadow has to come before the stone. It is slightly wider and reaches down to 544, while
  // the stone ends at 537, so a dark rim shows below it.
  drawHalo(pen, disc(480, 430, 446, 114), fade(night, .35), 14);
  // The side of the floor: the same ellipse as the top, but 30 pixels lower and darker. The top
  // covers most of it, and the strip that remains along the front edge looks like the thickness of
  // the stone.
  fillPath(pen, disc(480, 425, 440, 112), mix(stone, night, .55));
  // The top spans 283 to 507, so the fighters' line at 370 lies on it, a little behind its middle
  // at 395. When the floor is moved, the side, the joints and the rings have to move with it.
  fillGradient(pen, disc(480, 395, 440, 112), {mix(stone, ivory, .25), mix(stone, ivory, .6)});
  // Squeezes a circle of radius 440 into the ellipse of the floor. Within it, the joints can be
  // drawn as if seen from above, and the squeeze gives them the right slant.
  drawAt(pen, {480, 395, 1, 112 / 440.}, [&] {
    // 20 joints at steps of 18 degrees, the first at 9, so that none lies exactly on the
    // horizontal axis. They run from 242 to 418, which is .55 and .95 of the radius 440, and thus
    // end at the two golden rings. Changing the shares of the rings means changing this outline,
    // too.
    for (int i = 0; i < 20; ++i)
      drawAt(pen, {0, 0, 1, 1, i * 18. + 9}, [&] { drawLine(pen, outline("M242 0 L418 0"), fade(ink, .22), 2.4); });
  });
  // The rings come after the joints, so that they cover the ends of those lines.
  for (double share : {.95, .55}) drawLine(pen, disc(480, 395, 440 * share, 112 * share), fade(gold, .7), 3);
  return p;
}

// Makes the `draw` function of a Kind from an expression with `name` and `size`.
#define DRAWN(...) [](const Name& name [[maybe_unused]], Size size [[maybe_unused]]) { return __VA_ARGS__; }

// A picture is drawn by the row with the longest word that the picture's name contains. Each folder has a row, so that every name in a
// folder gets a picture.
constexpr Kind KINDS[] = {
    {"icon/ item/ outpic/ goods/ quickicons/", DRAWN(icon(name, 64))},

    {"large/", DRAWN(icon(name, 144))},
    {"medal/", DRAWN(medal(name, 96, mix(walnut, vermilion, .22)))},
    {"medal/spoils", DRAWN(medal(Name("gold 宝箱"), 80, vermilion))},

    {"board/", DRAWN(board(ivory, false))},
    {"board/window board/ui_board10", DRAWN(board(ivory, true))},
    {"board/ui_board3 board/field", DRAWN(surface(hex(0xE6D5B2), -2, fade(clay, .7)))},
    {"board/card", DRAWN(surface(hex(0xFCF4E2), 2, fade(clay, .8)))},
    {"board/ui_yellowboard", DRAWN(surface(hex(0xFBE3A6), 2, fade(gold, .9), 24, 6))},
    {"board/hud", DRAWN(surface(fade(night, .82), .8, fade(gold, .42)))},
    {"board/caption", DRAWN(surface(fade(night, .78), 0, fade(night, .2), 20, 7))},
    {"board/night", DRAWN(surface(mix(night, walnut, .15), -1.5, fade(gold, .6)))},
    {"board/hills", DRAWN(inkHills(520, 150))},
    {"board/shadow", DRAWN(windowShadow())},
    {"board/ui_board5 board/shade", DRAWN(shade())},
    {"board/ui_board19 board/paper", DRAWN(paper())},
    {"board/ui_board4 board/tip", DRAWN(tipBoard())},
    {"board/ui_chat_board board/bubble", DRAWN(speechBubble())},
    {"board/title", DRAWN(titlePlaque())},
    {"board/ui_board7", DRAWN(selection(61, 49, {30, 24, 1, 1}))},
    {"bar/ui_bar12 icon/selected selectlight select_light selectedlight chooserolelight", DRAWN(selection(60, 60, {29, 29, 2, 2}))},

    {"btn/", DRAWN(button(jade, 130, 48))},
    {"btn/big btn/ui_startbtn", DRAWN(button(jade, 200, 64))},
    {"btn/small btn/ui_normalbtn ui_normalbtn", DRAWN(button(jade, 88, 38))},
    {"btn/ui_tabbtn1_4 btn/gold", DRAWN(button(gold, 130, 48))},
    {"btn/ui_tabbtn1_5 btn/grey", DRAWN(button(darken(stone, .55), 130, 48))},
    {"btn/quiet", DRAWN(button(darken(azure, .4), 130, 48))},
    {"btn/warn", DRAWN(button(vermilion, 130, 48))},
    {"btn/ui_tabbtn1_1", DRAWN(tab(165, 53, {45, 34, 10, 10}, false))},
    {"btn/ui_tabbtn1_2", DRAWN(tab(165, 53, {45, 34, 10, 10}, true))},
    {"btn/ui_tabbtn2_1", DRAWN(sideTab(110, 53, {45, 25, 10, 4}, false))},
    {"btn/ui_tabbtn2_2", DRAWN(sideTab(120, 68, {45, 30, 10, 4}, true))},
    {"btn/ui_tabbtn3_1", DRAWN(sideTab(110, 90, {45, 34, 10, 10}, false))},
    {"btn/ui_tabbtn3_2", DRAWN(sideTab(110, 90, {45, 34, 10, 10}, true))},
    {"btn/ui_closebtn btn/close", DRAWN(medal(Name("cross"), 52, vermilion, .42))},
    {"btn/ui_radiobtn btn/radio", DRAWN(tickBox(name.number() % 10 == 2, true))},
    {"btn/ui_checkbtn btn/check", DRAWN(tickBox(name.number() % 10 == 2, false))},
    {"switch/off", DRAWN(switchTrack(false))},
    {"switch/on", DRAWN(switchTrack(true))},
    {"switch/knob", DRAWN(switchKnob())},
    {"icon/mainmenu outpic/menu quickicon ui_hangup ui_menubtn ui_setupicon ui_exit_icon ui_copyshow ui_copyhide "
     "mysticalshopicon "
     "icon/ui_pkicon icon/ui_planbtn",
     DRAWN(medal(name, 64, mix(walnut, vermilion, .22)))},
    {"ui_zhuangpanicon outpic/zhuanpan3 outpic/washgold outpic/integralmall doubleelevenicon consumegifticon crossrechargeicon "
     "_rank_icon "
     "outpic/sevenday outpic/operateactive ui_onlineicon zhuanxiangicon ui_combinedicon newservergifticon ui_invitefriends "
     "ui_contactgmicon ui_moreicon",
     DRAWN(medal(name, 64, mix(walnut, vermilion, .22)))},
    {"caigaobadou_icon hencai_icon zhanchang_icon tanbao_icon yichui_icon bangzhan_icon ui_starcrafticon applicanticon crossbossicon "
     "outpic/chaosicon outpic/shuicon outpic/huaicon",
     DRAWN(medal(name, 64, mix(night, azure, .3)))},
    {"teamquickicon", DRAWN(medal(Name("flag"), 64, mix(walnut, jade, .5)))},
    {"ui_warmquickicon", DRAWN(medal(Name("clock"), 64, mix(walnut, jade, .5)))},
    {"ui_mailquickicon ui_friendquickicon ui_chatquickicon icon/ui_plusicon icon/ui_pay_icon",
     DRAWN(medal(name, 64, mix(walnut, jade, .5)))},
    {"flag/ui_chat_lock", DRAWN(medal(Name("lock"), 44, vermilion))},
    {"flag/ui_chat_nolock", DRAWN(medal(Name("lock"), 44, stone))},
    {"icon/ui_facebtn", DRAWN(face(1))},
    {"initfriendbtn1", DRAWN(button(leaf, 130, 48))},
    {"initfriendbtn2", DRAWN(button(azure, 130, 48))},
    {"skill/ skillicon skillbaricon", DRAWN(medal(name, 84, mix(name.accent(), night, .45)))},
    {"ui_skillbg", DRAWN(band(210, 38, fade(night, .7), {104, 18, 2, 2}))},  // behind the name of a skill that is being cast
    {"pad/ring ui_controllpad", DRAWN(padRing(236))},
    {"ui_controllpadsmall", DRAWN(padRing(150))},
    {"pad/knob ui_padbtn", DRAWN([] {
       // DRAWN puts its argument behind a `return` and so needs a single expression. Several
       // statements therefore go into a lambda that is called on the spot. The middle is at 31 and
       // not at 32, which leaves the spare room below the knob.
       Picture p(64, 64);
       drawMedalBody(p.pen(), 32, 31, 30, jade);
       return p;
     }())},

    {"flag/level", DRAWN([] {  // behind the level on a portrait
       // Names with "flag/level" also contain "flag/", whose row draws a seal, but this word is
       // longer and wins. The body is nearly as large as the picture, so a larger radius would be
       // cut off at the edge.
       Picture p(28, 28);
       drawMedalBody(p.pen(), 14, 13, 13, mix(night, walnut, .3));
       return p;
     }())},

    {"arrow/ui_arrow", DRAWN(arrow(name.number() == 3 ? vermilion : jade, name.number() == 3))},  // number 3 means worse, any other better
    {"cell/", DRAWN(cell(0))},
    {"cell/quality", DRAWN(cell(name.number()))},
    {"equipgridglow", DRAWN(glowFrame(72))},
    {"bar/", DRAWN(barFilling(name.accent()))},
    {"bar/hp", DRAWN(barFilling(vermilion))},
    {"bar/mp", DRAWN(barFilling(azure))},
    {"bar/exp ui_expbar", DRAWN(barFilling(gold))},
    {"bar/trough bar/ui_expbarbg", DRAWN(barTrough())},
    {"bar/ui_bar13", DRAWN(surface(fade(night, .74), .8, fade(gold, .3), 40, 8))},
    {"btn/ui_closebtn2", DRAWN(foldButton())},
    {"bar/ui_bar15 bar/banner", DRAWN(band(502, 33, fade(night, .8), {186, 8, 130, 1}, 0, .08))},
    {"bar/ui_bar21", DRAWN(band(141, 51, fade(night, .8), {70, 25, 1, 1}))},
    {"line/", DRAWN(band(240, 6, gold, {119, 2, 2, 1}, 2))},
    {"flag/", DRAWN(seal(name))},
    {"flag/ribbon flag/ui_newflag flag/ui_hotflag flag/ui_robflag flag/ui_label flag/ui_discount flag/ui_doubleflag outpic/ui_doubleexp "
     "outpic/ui_doublefortune outpic/ui_doublehor outpic/ui_doublepre",
     DRAWN(ribbon(vermilion))},
    {"icon/ui_operation", DRAWN(icon(Name(PLAYER_MENU_SIGNS[name.number() % 8]), 64))},
    {"icon/ui_xiaofei", DRAWN(icon(Name(PILL_SIGNS[name.number() % 10 % 3]), 64))},
    {"icon/ui_npctaskicon1", DRAWN(icon(Name("clock"), 64))},  // an accepted task; ui_npctaskicon2, for a task on offer, shows a scroll
    {"icon/ui_npctaskicon3", DRAWN(icon(Name("tick"), 64))},
    {"icon/ui_npcfuncicon", DRAWN(icon(Name("pointer"), 64))},
    {"icon/home_friendicon", DRAWN(icon(Name("house"), 64))},
    {"flag/ui_activity_icon", DRAWN(stateLabel(name.number() == 1 ? jade : stone))},  // 1 means running, 2 means over
    {"flag/ui_gnflag", DRAWN(badge(Name("shield"), 46, 24, vermilion))},
    {"flag/ui_gmflag", DRAWN(badge(Name("star"), 20, 24, jade))},
    {"flag/ui_fightvalue flag/ui_fighttotle", DRAWN(icon(Name("sword"), 44))},
    {"icon/ui_moneyicon1", DRAWN(icon(Name("blue diamond"), 64))},
    {"icon/ui_bindgoldicon", DRAWN(icon(Name("gold diamond"), 64))},
    {"icon/ui_featicon", DRAWN(icon(Name("red flag"), 64))},
    {"outpic/vipscoreicon", DRAWN(icon(Name("gold token"), 64))},
    {"icon/ui_baoshiclose", DRAWN(icon(Name("lock"), 32))},
    {"icon/ui_plusgreen", DRAWN(medal(Name("plus"), 40, jade, .5))},
    {"outpic/yuanxing_ outpic/fangxing_ outpic/sanjiao_ outpic/lingxing_", DRAWN(spiritStone(name))},
    {"outpic/childskill_", DRAWN(glowFrame(76))},
    {"icon/ui_vipicon", DRAWN(icon(name, 30))},
    {"outpic/furnacestrengthbg outpic/furnaceadvancedbg", DRAWN(circleOfLight(vermilion, 556, 282))},
    {"outpic/homebg.png", DRAWN(homeGarden(888, 514, true))},
    {"outpic/home_farmbg.png", DRAWN(homeGarden(840, 460, false))},
    {"outpic/home_hall outpic/home_tree outpic/home_farm. outpic/home_gongfang outpic/home_lianyao outpic/home_xuyuan outpic/home_tiejiang "
     "outpic/wish.",
     DRAWN(homeBuilding(name))},
    {"icon/ui_slidericon", DRAWN(band(6, 40, fade(clay, .8), {2, 2, 2, 2}, 2))},
    {"outpic/outfit_bg", DRAWN(scenery(name, 312, 156))},
    {"outpic/vipstage", DRAWN(circleOfLight(violet, 290, 330))},
    {"outpic/box_bg", DRAWN(scenery(name, 418, 362))},
    {"outpic/demon.", DRAWN(towerStorey(440, 136))},
    {"outpic/childfashionbtn", DRAWN(medal(Name("robe"), 56, jade))},
    {"outpic/nochild", DRAWN(icon(Name("lotus"), 128))},
    {"outpic/gotobtn", DRAWN(medal(Name("helmet"), 56, gold))},
    {"outpic/childskillbuyicon", DRAWN(icon(Name("scroll"), 64))},
    {"outpic/collectitembg", DRAWN(circleOfLight(azure, 448, 362))},
    {"outpic/home_land", DRAWN(farmLand(name.number()))},
    {"outpic/home_water", DRAWN(medal(Name("drop"), 52, azure))},
    {"outpic/home_harvest", DRAWN(medal(Name("peach"), 52, gold))},
    {"outpic/farmlandflag", DRAWN(medal(Name("plus"), 44, jade, .5))},
    {"outpic/star_2 outpic/star.", DRAWN(icon(Name("gold star"), 52))},
    {"outpic/tiejiangbg", DRAWN(circleOfLight(vermilion, 622, 222))},
    {"outpic/childequipbg", DRAWN(circleOfLight(jade, 556, 242))},
    {"outpic/jewelbg", DRAWN(circleOfLight(azure, 556, 312))},
    {"outpic/ui_wuhun_bg", DRAWN(circleOfLight(violet, 444, 506))},
    {"flag/stage_icon", DRAWN(medal(Name("star"), 88, QUALITY_COLOURS[(name.number() + 2) / 2]))},
    {"outpic/box_icon", DRAWN(treasureBox(name.number()))},
    {"outpic/jewel", DRAWN(icon(jewelSign(name.number()), 64))},
    {"icon/ui_vipicon1 icon/ui_vipicon2 icon/ui_vipicon3 icon/ui_vipicon4 icon/ui_vipicon5", DRAWN(vipBadge(name.number()))},
    {"icon/day_gift", DRAWN(dayGift(name.number()))},
    {"outpic/vipaward outpic/ui_first_equip outpic/item_", DRAWN(showpiece(name))},
    {"outpic/ui_give outpic/vip_totalworthbg outpic/first_gift_descript", DRAWN(band(300, 44, fade(night, .82), {140, 20, 20, 2}))},
    {"outpic/ui_title_level outpic/washgold_1 outpic/zhuanpan3bg", DRAWN(scenery(name, size.w, size.h)), {700, 76}},
    {"welfaresign_bg welfare_vipbg welfare_expbg welfare_giftbg welfarezhizunbg first_gift_bg zhuanxiangwelfarebg ui_nsgbg",
     DRAWN(scenery(name, size.w, size.h)),
     {700, 220}},
    {"_title.png outpic/operate_active outpic/combinedtitleimg outpic/ui_newrankbg", DRAWN(scenery(name, size.w, size.h)), {724, 76}},
    {"flag/openflag", DRAWN(icon(Name("red gift"), 24))},
    {"outpic/zhuanpan4bg", DRAWN(circleOfLight(violet, 724, 430))},
    {"outpic/vip_bg", DRAWN(surface(hex(0xFBE3A6), 2, fade(gold, .9), 372, 10))},
    {"outpic/newspring.", DRAWN(nightOfFireworks(724, 130))},
    {"outpic/ui_line12", DRAWN(band(724, 6, gold, {361, 2, 2, 1}, 2))},
    {"outpic/ui_newrankfight", DRAWN(icon(Name("sword"), 32))},
    {"outpic/ui_newrankgold", DRAWN(icon(Name("blue diamond"), 32))},
    {"outpic/sevendays.", DRAWN(scenery(name, size.w, size.h)), {800, 170}},
    {"outpic/consumebeautyimg", DRAWN(standing(Name("login_career5"), 200, 280))},
    {"outpic/zhuanpanbg outpic/washgold_2", DRAWN(wheelDisc(name.has("washgold") ? azure : vermilion))},
    {"icon/ui_wheelpointer", DRAWN(wheelPointer())},
    {"icon/ui_viptips", DRAWN(icon(Name(PRIVILEGE_SIGNS[name.number() % 7]), 64))},
    {"outpic/backgold", DRAWN(seal(Name("gem")))},
    {"outpic/hongbao", DRAWN(redPacket(name.number()))},
    {"outpic/xm_frame", DRAWN(surface(hex(0xFCF4E2), 2, fade(clay, .8)))},
    {"outpic/select_icon", DRAWN(selection(60, 60, {29, 29, 2, 2}))},
    {"outpic/ui_luague_bg", DRAWN(circleOfLight(azure, 444, 514))},
    {"outpic/ui_clubbossbg", DRAWN(scenery(name, 750, 514))},
    {"icon/ui_banggongicon", DRAWN(icon(Name("red token"), 64))},
    {"icon/job1", DRAWN(medal(Name("crown"), 44, vermilion))},
    {"icon/job2", DRAWN(medal(Name("star"), 44, azure))},
    {"outpic/lirevanbg", DRAWN(circleOfLight(vermilion, 470, 514))},
    {"outpic/oathbg", DRAWN(circleOfLight(jade, 470, 514))},
    {"outpic/marrybg outpic/oathby", DRAWN(scenery(name, 580, 190))},
    {"outpic/flowerbg", DRAWN(scenery(name, 520, 120))},
    {"outpic/flower_rank_titlebg", DRAWN(scenery(name, 260, 140))},
    {"outpic/yanhuasendbg", DRAWN(nightOfFireworks(520, 120))},
    {"outpic/doubleeleven.", DRAWN(circleOfLight(vermilion, 710, 508))},
    {"outpic/doubleelevenitembg", DRAWN(playingCard(ivory, "", {222, 484}))},
    {"outpic/collectbtnicon", DRAWN(icon(Name("map"), 40))},
    {"outpic/yanhuaranktitle", DRAWN(nightOfFireworks(260, 140))},
    {"outpic/taoyuanbg", DRAWN(peachGarden(name, 480, 440))},
    {"outpic/marry_ring", DRAWN(keepsake("ring", name.number() == 2 ? jade : vermilion, 110))},
    {"outpic/marry_ring1", DRAWN(keepsake("同心银戒", vermilion, 110))},
    {"outpic/oath_", DRAWN(keepsake("goblet", QUALITY_COLOURS[5 - name.number()], 110))},
    {"outpic/oath_image icon/ui_oath.", DRAWN(keepsake("goblet", gold, 110))},
    {"outpic/ui_peishiicon_", DRAWN(keepsake(ACCESSORY_SIGNS[name.number() % 10], QUALITY_COLOURS[name.number() % 5 + 1], 64))},
    {"outpic/flower1 outpic/flower2 outpic/flower3 outpic/flower4 outpic/flower5 outpic/flower6", DRAWN(blossomPetal(name.number()))},
    {"outpic/firework.", DRAWN(fireworkRay())},
    {"icon/wheel_socket", DRAWN([] {
       // Without this longer word, the socket would fall to the row "icon/" and become an emblem
       // of 64 pixels. Its middle is one pixel higher than that of the picture, like that of the
       // knob above.
       Picture p(84, 84);
       drawMedalBody(p.pen(), 42, 41, 39, walnut);
       return p;
     }())},
    {"icon/busy_wheel", DRAWN(busyWheel())},
    {"icon/wheel_next", DRAWN(rays(100))},
    {"icon/ui_copyno1. icon/ui_copyno2. icon/ui_copyno3.", DRAWN(placeMedal(name.number()))},
    {"outpic/arena_fightbg", DRAWN(fightingStage(name))},
    {"icon/ui_arenano", DRAWN(medal(Name("cup"), 64, QUALITY_COLOURS[6 - name.number() % 6]))},
    {"drevo/drevo_icon", DRAWN(medal(Name(POST_SIGNS[(name.number() + 5) % 6]), 64, name.number() > 6 ? azure : violet))},
    {"outpic/ui_zhanxian_icon", DRAWN(medal(Name("ui_zhanchang_icon"), 128, darken(QUALITY_COLOURS[name.number() % 6], .3)))},
    {"icon/duel_sword icon/posts_scroll icon/ladder_shop icon/standing_gift", DRAWN(medal(name, 64, mix(night, violet, .35)))},
    {"icon/ui_shopicon3", DRAWN(medal(Name("shop"), 64, mix(night, jade, .5)))},
    {"outpic/chaos_award_icon", DRAWN(medal(Name("box"), 64, mix(night, violet, .35)))},
    {"outpic/chaos_rank_icon", DRAWN(medal(Name("cup"), 64, mix(night, violet, .35)))},
    {"outpic/arena_bg outpic/drevo_bg outpic/drevoitem_bg ui_zhanxianrankbg", DRAWN(scenery(name, size.w, size.h)), {960, 640}},
    {"face/", DRAWN(face(name.number()))},
    {"icon/ui_numtip icon/reddot", DRAWN(redDot())},
    {"sceneshadow", DRAWN([] {
       // Two shadows share the middle of the picture, (42, 15). The smaller one lies within the
       // larger, so the shadow is denser in the middle than at its edge.
       Picture p(84, 30);
       for (double size : {1.25, .95}) castShadow(p.pen(), {42, 15}, size);
       return p;
     }())},
    {"icon/selected2", DRAWN(groundRing(jade))},
    {"icon/selected3", DRAWN(groundRing(vermilion))},
    {"bar/ui_scenehpbg", DRAWN(lifeTrough())},
    {"bar/ui_scenehpbar", DRAWN(lifeFilling())},
    {"countbg ui_skilllevelbg", DRAWN(surface(fade(night, .7), .8, fade(gold, .3), 22, 6))},
    {"number/ui_number number/digits", DRAWN(digits(18, 28))},
    {"flag/kill_num", DRAWN(digits(40, 52, name.number() % 10, 1))},
    {"flag/kill_icon", DRAWN(icon(Name("ui_zhanchang_icon"), 84))},
    {"icon/ui_jewelbox1", DRAWN(icon(Name("chest"), 64))},
    {"copyyuanzhengbg copy_pass_bg outpic/ui_lgbg skydreamlandbg", DRAWN(scenery(name, size.w, size.h)), {960, 640}},
    {"outpic/vipboss outpic/xm_bg xiangmo_bg lianyu_bg dujie_bg mijing_item_bg outpic/chaos_bg ui_defcopyupdatebg "
     "treasureimg",
     DRAWN(scenery(name, size.w, size.h)),
     {960, 640}},
    {"outpic/welcome", DRAWN(sceneWith(name, size.w, size.h, "仙女")), {320, 356}},
    {"outpic/minesweeper", DRAWN(sceneWith(name, size.w, size.h, "紫雷灵王")), {340, 514}},
    {"outpic/copymaterialbg", DRAWN(sceneWith(name, size.w, size.h)), {340, 514}},
    {"outpic/treasurecard outpic/ui_cardback", DRAWN(playingCard(jade, "lattice", size)), {130, 180}},
    {"outpic/ui_cardfront", DRAWN(playingCard(gold, "", size)), {130, 180}},
    {"outpic/dtpanel", DRAWN(playingCard(night, "", size)), {400, 180}},
    {"outpic/ui_doubletip", DRAWN(medal(Name("gift"), 40, vermilion))},
    {"flag/ui_jiangword", DRAWN(seal(Name("flag/tick_green")))},
    {"arena/succ icon/ui_league_result2", DRAWN(medal(Name("crown"), 80, vermilion))},
    {"arena/fail icon/ui_league_result1", DRAWN(medal(Name("shield"), 80, stone))},
    {"icon/copyblueicon", DRAWN(medal(Name("sword"), 36, azure))},
    {"icon/copyredicon", DRAWN(medal(Name("gold star"), 36, vermilion))},
    {"icon/copygreenicon", DRAWN(medal(Name("shield"), 36, leaf))},
    {"icon/ui_bufficon", DRAWN(icon(Name(name.number() == 1 ? "sword" : "shield"), 24))},
    {"icon/ui_jewelbox2", DRAWN(icon(Name("tick_gold"), 64))},  // marks a chest that has been claimed
    {"number/ui_num1 number/ui_num2 number/ui_num3", DRAWN(stageStars(name.number()))},
    {"number/ui_number3", DRAWN(digits(12, 15))},
    {"number/ui_addicon", DRAWN(icon(Name("plus"), 16))},
    {"icon/petal", DRAWN(petal(name.number()))},
    {"cd_mask", DRAWN(cooldown(71, false))},
    {"outpic/ui_worldmap", DRAWN(worldMap())},
    {"guide_newskill_bg", DRAWN(rays(260))},
    {"guide_newmodule_bg", DRAWN(rays(300))},
    {"guide_riderarrow", DRAWN(icon(Name("swipe_up"), 160))},
    {"board/ui_guideframe", DRAWN(selection(60, 60, {29, 29, 2, 2}))},
    {"skill_cd_mask", DRAWN(cooldown(71, true))},

    {"headicons/ monsterhead/", DRAWN(portrait(name))},
    {"npchead/", DRAWN(portrait(name, 2))},
    {"default/logo", DRAWN(logo(380, 170))},
    {"login_career outpic/figure", DRAWN(standing(name, size.w, size.h)), {300, 420}},
    {"outpic/bg_ _bg bg. bg1. bg2. bg3. bg4. bg5. rolebg loginbg loadingbg outpic/start_bg outpic/role_bg outpic/shopbg outpic/ui_pay_bg "
     "outpic/xiaofeireturn",
     DRAWN(scenery(name, size.w, size.h)),
     {960, 640}},
    {"outpic/xiaofei_bg outpic/huaxing_bg outpic/god_comparebg outpic/ui_pettanlentbg outpic/ui_tianfu_bg outpic/ui_fuwenbg",
     DRAWN(scenery(name, size.w, size.h)),
     {410, 300}},
    {"outpic/lingmai_bg", DRAWN(circleOfLight(QUALITY_COLOURS[name.number()], 528, 502))},
    {"cross_recharge_beautybg", DRAWN(standing(Name("login_career4"), 200, 280))},
    {"outpic/careerbg", DRAWN(standing(Name("login_career" + std::to_string(name.number())), 300, 420))},
    {"ui_pqcharter", DRAWN(standing(Name(name.number() == 1 ? "login_career5" : "login_career3"), 200, 280))},
    {"outpic/careericon.", DRAWN(circleOfLight(jade, 298, 258))},
    {"outpic/careericon", DRAWN(medal(Name(CAREER_SIGNS[name.number() % 10 % 3]), 64, name.number() > 10 ? gold : jade))},
    {"outpic/wakeicon", DRAWN(medal(Name("flame"), 84, gold))},
    {"outpic/compareup", DRAWN(arrow(jade, false))},
    {"outpic/comparedown", DRAWN(arrow(vermilion, true))},
    {"outpic/ui_fightcomparetitle", DRAWN(band(480, 6, gold, {239, 2, 2, 1}, 2))},
    {"res/flash.", DRAWN(titlePage(size.w, size.h)), {1200, 640}},
    {"res/icon.", DRAWN(medal(Name("lotus"), 128, mix(walnut, vermilion, .3)))},
    {"res/flash1.", DRAWN(advicePage(size.w, size.h)), {1200, 640}},
    {"qqbtnimg", DRAWN(button(azure, 200, 64))},
    {"wechatimg", DRAWN(button(leaf, 200, 64))},
    {"pqloginview login_loginbg login_rolebg login_creatrolebg", DRAWN(stage(name, size.w, size.h)), {1200, 640}},
};

#undef DRAWN

}  // namespace

// `wanted` is a wish, not a promise: rows that don't use `size` ignore it, so "large/" gives 144 x
// 144 whatever the caller asks for. Callers who need the real measures have to take them from the
// picture.
Picture drawPicture(std::string_view text, Size wanted) {
  Name name(text);
  // The longest word decides, not the order of the rows. "icon/ui_vipicon3" contains "icon/",
  // "icon/ui_vipicon" and "icon/ui_vipicon3", and the last one makes it a badge, whereas
  // "icon/ui_vipicon7" gets the plain icon of 30 pixels. A new row with a longer word can
  // therefore take pictures away from an existing row, wherever it stands in the table.
  const Kind* found = bestMatch(KINDS, name);
  // A name that contains no word of the table, for example one without a known folder, is drawn as
  // an ordinary icon of 64 pixels. That makes the first row special: it has to stay one that can
  // draw any name without a size.
  const Kind& kind = found ? *found : KINDS[0];
  // Both sides must be positive for the wish to count. Otherwise the usual size replaces it as a
  // whole, and the two are never mixed: a wish of 300 x 0 for "outpic/welcome" gives 320 x 356,
  // not 300 x 356. For rows with a fixed size, `usual` is 0 x 0, which does no harm because they
  // don't read it.
  return kind.draw(name, wanted.w > 0 && wanted.h > 0 ? wanted : kind.usual);
}

}  // namespace art
