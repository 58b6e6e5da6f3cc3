/*
 * Keeps the state of four events and tells the screens when it changes. Each record adds itself to
 * models::copyInfo under its copy id. A message is stored first and the event dispatched
 * afterwards, so listeners can read the new values from the record. The quiz and the war dispatch
 * on the record itself, the butterfly hunt uses the bus, and the treasure dig uses the bus for its
 * end only.
 */
#include "features/event_copies/event_records.h"

#include "core/events/event_copies.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/server_clock.h"
#include "data/static/copies/copy_id.h"

Model<CopyDTInfo> models::copyDTInfo;
Model<CopyTBInfo> models::copyTBInfo;
Model<CopyYuanGuInfo> models::copyYGInfo;
Model<CopyYCInfo> models::copyYCInfo;

CopyDTInfo::CopyDTInfo() { models::copyInfo->add(CopyId::DATI, *this); }

void CopyDTInfo::clearAllData() {
  standing = {};
  timuC.clear();
  timeC = 0;
}

void CopyDTInfo::update(const AnswerInfo& message) {
  standing = message;
  dispatch(GlobalEventType::playerInfo_datiCopyUpdate);
}

void CopyDTInfo::timu(const AnswerTopic& question) {
  // The number is counted back from the questions left: if there were 30 questions, 30 left would
  // give number 1 and 1 left would give 30. An empty text keeps the previous question while the
  // time is still updated.
  if (!question.text.empty()) timuC = texts("CopyDTInfo.text1", AnswerTopic::QUESTION_COUNT + 1 - question.questionsLeft) + question.text;
  timeC = question.seconds;
  dispatch(GlobalEventType::playerInfo_datiCopyTiMu);
}

CopyTBInfo::CopyTBInfo() { models::copyInfo->add(CopyId::TANBAO, *this); }

void CopyTBInfo::clearAllData() {
  standing = {};
  ranks.reset();
  hasStanding_ = false;
}

void CopyTBInfo::initInfo(const TbInfo& message) {
  // Copper is a total, so the change has to be taken before standing is overwritten: from 500 to
  // 650 the tip reports 150 gained. A loss has its own text and is shown without a sign.
  int64_t change = int64_t{message.copper} - standing.copper;
  if (hasStanding_ && change != 0)
    notice().showTip(texts(change > 0 ? Word::gained : "CopyTBInfo.text1") + std::to_string(std::abs(change)) + texts(Word::copper));
  hasStanding_ = true;
  standing = message;
  dispatch(GlobalEventType::tanbao_infoUpdate);
}

void CopyTBInfo::initRank(const TbRank& message) {
  ranks = message;
  dispatch(GlobalEventType::tanbao_rankUpdate);
}

// Keeps the leaders and replaces the player's own result. The values are given by position, so
// they have to follow the order of the fields in TbInfo. Unlike initInfo, this shows no tip about
// copper.
void CopyTBInfo::initOver(const TbAward& award) {
  standing = {standing.leaders, award.rank, award.copper, award.exp};
  goodsList = award.goods;
  bus().dispatch(GlobalEventType::tanbao_overView, Ref<CopyTBInfo>(this));
}

// A true result also records the time of the request, so call this only when the request will
// really be sent. The delay applies once a ranking is present: after a request at 10000 ms, a call
// at 14999 returns false and one at 15000 returns true.
bool CopyTBInfo::requireRank() {
  constexpr int64_t MIN_REQUEST_DELAY_MS = 5000;
  int64_t nowMs = serverMs();
  if (ranks && nowMs - rankRequestedAtMs_ < MIN_REQUEST_DELAY_MS) return false;
  rankRequestedAtMs_ = nowMs;
  return true;
}

CopyYuanGuInfo::CopyYuanGuInfo() { models::copyInfo->add(CopyId::YUANGU, *this); }

// Values other than 1 and 2 all give 2, so the result is a valid index for the three camps
// whatever the server sends.
size_t CopyYuanGuInfo::indexOf(int camp) {
  if (camp == 1) return 0;
  return camp == 2 ? 1 : 2;
}

void CopyYuanGuInfo::clearAllData() {
  camps = {};
  selfScore = selfRank = 0;
  rankPlayerList.clear();
}

void CopyYuanGuInfo::infoUpdate(const CampwarInfo& message) {
  selfRank = message.selfRank;
  selfScore = message.selfScore;
  // A camp that is missing from the message keeps its earlier figures.
  for (auto& camp : message.camps) camps[indexOf(camp.camp)] = camp;
  dispatch(GlobalEventType::yuangu_info);
}

void CopyYuanGuInfo::setRankData(const CampwarRank& message) {
  rankPlayerList = message.players;
  dispatch(GlobalEventType::yuangu_rank);
}

CopyYCInfo::CopyYCInfo() { models::copyInfo->add(CopyId::YICHUI, *this); }

// Entering resets less than clearAllData does: the claimed tiers, hadCard and the time of the next
// swarm are kept.
void CopyYCInfo::entered() {
  currentScore = 0;
  monsterList.clear();
}

void CopyYCInfo::clearAllData() {
  entered();
  awardList.clear();
  hadCard = true;
  monsterTime = {};
}

void CopyYCInfo::initInfo(const YcdyInfo& message) {
  currentScore = message.score;
  // The message holds the full list, so kinds that it does not name must not keep their old
  // counts.
  monsterList.clear();
  for (auto& kind : message.catches) monsterList[kind.monsterId] = kind.count;
  awardList = {message.claimed.begin(), message.claimed.end()};
  // Goes out before offerCard, so listeners have handled the new score and tiers by the time the
  // cards are offered.
  bus().dispatch(GlobalEventType::yichui_info);
  offerCard();
}

void CopyYCInfo::initCard(const YcdyCard& message) {
  hadCard = message.hadCard;
  offerCard();
}

// The score and hadCard come in separate messages, so both handlers call this and the later one
// triggers the offer. hadCard is set before the event, so that the next report does not offer the
// cards again.
void CopyYCInfo::offerCard() {
  if (currentScore < YcdyInfo::MAX_SCORE || hadCard) return;
  hadCard = true;
  bus().dispatch(GlobalEventType::yichui_card);
}

void CopyYCInfo::initMonTime(const YcdyMonTime& message) {
  monsterTime = message.time;
  bus().dispatch(GlobalEventType::yichui_monster);
}
