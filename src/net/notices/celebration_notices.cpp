// Notices about companions, costumes and other appearances, weddings, oaths, flowers and fireworks.
#include "core/events/scene.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/static/companions/companion_template.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/people/bond_wheel.h"
#include "engine/base/find.h"
#include "net/notices/notice_line.h"
#include "protocol/companion_kind.h"

namespace {

// These ids choose the firework in effectOf, and the small rocket's id also suppresses the chat
// message.
constexpr int SMALL_ROCKET_ID = 160599, ROCKET_ID = 160600, GREAT_ROCKET_ID = 160601;

// Serves all seven stage notices. `stages` supplies the row, whose id is notice.templateId;
// `kindKey` is a text key that is looked up here; `popup` is the panel that the link opens. The
// row's quality colours the stage name.
template <class List>
std::string stageAdvance(const Table<List>& stages, std::string_view kindKey, TriggerEventType::Action popup, const PlayerNotice& notice,
                         NoticeLine& line) {
  auto& stage = line.rowOrEmpty(stages->getTemplate(notice.templateId));
  // These two codes are worded with text36, the other five with text37.
  bool isAwakening = notice.code == NoticeCode::fazhenStage || notice.code == NoticeCode::longhunStage;
  return texts(isAwakening ? "PlayerNoticeUtils.text36" : "PlayerNoticeUtils.text37", line.playerLink(), texts(kindKey),
               formatText("[%s]%s[-]", ColorType::getColorStrByQuality(stage.quality), stage.name),
               line.panelLink("PlayerNoticeUtils.text16", popup));
}

TriggerEventType::Action newLookPanel(NewLook kind) {
  switch (kind) {
    case NewLook::costume: return TriggerEventType::fashionPanel;
    case NewLook::mount: return TriggerEventType::openHuaXingPanel;
    case NewLook::pet: return TriggerEventType::openPetHuaXingPanel;
    case NewLook::wing: return TriggerEventType::openWingHuaXingPanel;
    case NewLook::magicCircle: return TriggerEventType::openFaZhenHuaXingPanel;
    case NewLook::footprints: return TriggerEventType::openFootPrintPanel;
  }
  // Reached when the server sends a number outside NewLook. The result 0 makes panelLink return an
  // empty string, so the message appears without a link.
  return {};
}

// Reads the kind as a CompanionKind, whereas newLookPanel reads it as a NewLook, so the two are
// not interchangeable even where they open the same panel.
TriggerEventType::Action raisedLookPanel(CompanionKind::Kind kind) {
  switch (kind) {
    case CompanionKind::pet: return TriggerEventType::openPetHuaXingPanel;
    case CompanionKind::rider: return TriggerEventType::openHuaXingPanel;
    case CompanionKind::wing: return TriggerEventType::openWingHuaXingPanel;
    case CompanionKind::fazhen: return TriggerEventType::openFaZhenHuaXingPanel;
    default: return {};
  }
}

// Levels count from 1, and a level outside 1 to 3 gives "". The message for jinHuaNotice asks for
// the stage before and the new stage: stage 1 gives "" and then the suffix from text92, stage 3
// gives those from text93 and text94.
std::string getPlusName(int level) {
  constexpr const char* KEYS[] = {"PlayerNoticeUtils.text92", "PlayerNoticeUtils.text93", "PlayerNoticeUtils.text94"};
  auto* key = findNth(KEYS, level);
  return key ? " · " + texts(*key) : "";
}

std::string awakeningText(const PlayerNotice& notice, NoticeLine& line) {
  constexpr int FIRST_CAREER = 11, LAST_CAREER = 16, FIRST_TEXT = 5;  // "PlayerNoticeUtils.text5" to "text10"
  bool hasName = notice.kind >= FIRST_CAREER && notice.kind <= LAST_CAREER;
  // The texts follow the order of the careers: kind 13 gives 13 - 11 + 5 = 7, so text7. A kind
  // outside 11 to 16 leaves the career empty instead of asking for a key that belongs to another
  // message.
  std::string career = hasName ? texts("PlayerNoticeUtils.text" + std::to_string(notice.kind - FIRST_CAREER + FIRST_TEXT)) : "";
  return texts("PlayerNoticeUtils.text96", line.name, career);
}

// Announces that the bond of a married couple has reached a new stage. The first two stages give an empty text.
std::string bondStageText(const PlayerNotice& notice, NoticeLine& line) {
  constexpr int FIRST_STAGE = 3, LAST_STAGE = 10;
  // With L levels per stage, values 0 to L - 1 are stage 1, and 2L is the first value that reaches
  // stage 3 and gets a text.
  int stage = notice.value / BondWheel::LEVELS_PER_STAGE + 1;
  if (stage < FIRST_STAGE || stage > LAST_STAGE) return "";
  // Two stages share a colour: 3 and 4 take the first, 5 and 6 the second. Stage 10 gives (10 - 3)
  // / 2 = 3, the last index, so raising LAST_STAGE needs more colours here.
  std::string_view colours[] = {ColorType::ITEMCOLOR3_STR, ColorType::ITEMCOLOR4_STR, ColorType::ITEMCOLOR5_STR, ColorType::ITEMCOLOR6_STR};
  std::string name = texts("LirevanPanel.text" + std::to_string(stage));
  return texts("PlayerNoticeUtils.text77", line.name, texts("PlayerNoticeUtils.text76", colours[(stage - FIRST_STAGE) / 2], stage, name));
}

std::string weddingText(const PlayerNotice& notice, NoticeLine& line) {
  constexpr struct {
    const char *ringKey, *wishKey;
  } GRADES[] = {{"PlayerNoticeUtils.text67", "PlayerNoticeUtils.text68"},
                {"PlayerNoticeUtils.text69", "PlayerNoticeUtils.text70"},
                {"PlayerNoticeUtils.text71", "PlayerNoticeUtils.text72"}};
  // A kind outside 1 to 3 is worded as the third grade.
  auto* known = findNth(GRADES, notice.kind);
  auto& grade = known ? *known : GRADES[2];
  // The quality lies two above the kind, so kind 1 is coloured as quality 3 and kind 3 as quality
  // 5.
  std::string colour = formatText("[%s]", ColorType::getColorStrByQuality(notice.kind + 2));
  return texts("PlayerNoticeUtils.text73", line.name, line.second, texts(grade.ringKey, colour), texts(grade.wishKey));
}

std::string presentText(std::string_view key, const PlayerNotice& notice, NoticeLine& line) {
  return texts(key, line.name, line.second, line.colour(notice.templateId), line.goods(notice.templateId).name);
}

std::string celebrationMessage(const PlayerNotice& notice, NoticeLine& line) {
  using namespace allTemplates;
  namespace Popup = TriggerEventType;
  switch (notice.code) {
    case NoticeCode::petStage: return stageAdvance(petTemplateList, "PlayerNoticeUtils.text35", Popup::petPanel, notice, line);
    case NoticeCode::riderStage: return stageAdvance(riderTemplateList, Word::rider, Popup::riderPanel, notice, line);
    case NoticeCode::godStage: return stageAdvance(godTemplateList, Word::god, Popup::godPanel, notice, line);
    case NoticeCode::wingStage: return stageAdvance(wingTemplateList, Word::wing, Popup::wingPanel, notice, line);
    case NoticeCode::spriteStage: return stageAdvance(spriteTemplateList, Word::sprite, Popup::spritePanel, notice, line);
    case NoticeCode::fazhenStage: return stageAdvance(fazhenTemplateList, Word::fazhen, Popup::fazhenPanel, notice, line);
    case NoticeCode::longhunStage: return stageAdvance(longhunTemplateList, Word::longhun, Popup::longhunPanel, notice, line);
    case NoticeCode::activeImage:
      return texts("PlayerNoticeUtils.text19", line.name, line.second, notice.value,
                   line.panelLink("PlayerNoticeUtils.text18", newLookPanel(NewLook{notice.kind})));
    case NoticeCode::jinHuaNotice:
      return texts("PlayerNoticeUtils.text91", line.name, line.second, getPlusName(notice.stage - 1), line.second,
                   getPlusName(notice.stage), notice.value,
                   line.panelLink("PlayerNoticeUtils.text90", raisedLookPanel(CompanionKind::Kind{notice.kind})));
    case NoticeCode::wakeUp: return awakeningText(notice, line);
    case NoticeCode::lirevanUpLevel: return bondStageText(notice, line);
    case NoticeCode::marryNotice: return weddingText(notice, line);
    case NoticeCode::marryBreak: return texts("PlayerNoticeUtils.text74", line.name, line.second);
    case NoticeCode::sendFlower: return presentText("PlayerNoticeUtils.text75", notice, line);
    // The small rocket adds no chat line and its item is not looked up, but effectOf still gives
    // it an effect.
    case NoticeCode::sendYanhua: return notice.templateId == SMALL_ROCKET_ID ? "" : presentText("PlayerNoticeUtils.text99", notice, line);
    case NoticeCode::oathNotice: return texts("PlayerNoticeUtils.text89", line.name, line.second, line.third);
    default: return "";
  }
}

// Chosen apart from the message, so a notice without text can still have an effect. For
// sendYanhua, any id besides the two tested here gives the small firework.
SkyShow::Show effectOf(const PlayerNotice& notice) {
  switch (notice.code) {
    case NoticeCode::marryNotice:
    case NoticeCode::sendFlower: return SkyShow::flowers;
    case NoticeCode::oathNotice: return SkyShow::oathFlowers;
    case NoticeCode::wakeUp: return SkyShow::awakening;
    case NoticeCode::sendYanhua:
      if (notice.templateId == GREAT_ROCKET_ID) return SkyShow::greatFirework;
      return notice.templateId == ROCKET_ID ? SkyShow::firework : SkyShow::smallFirework;
    default: return {};
  }
}

}  // namespace

// Runs last of the three writers. The effect is assigned for every notice, 0 for codes without
// one, which is harmless because no other writer sets it.
void writeCelebrationNotice(const PlayerNotice& notice, NoticeLine& line) {
  line.message += celebrationMessage(notice, line);
  line.effect = effectOf(notice);
}
