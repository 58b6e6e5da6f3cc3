#pragma once
// State of the quiz, the treasure dig, the war of three camps and the butterfly hunt, as sent by the server. When the player enters one of
// these events, its scores and ranking are reset.
#include <array>
#include <set>

#include "core/server_time.h"
#include "data/model/copies/copy_info_base.h"
#include "data/model/model.h"
#include "engine/base/find.h"
#include "protocol/event_copies.h"

class CopyDTInfo : public CopyInfoBase {
 public:
  AnswerInfo standing;
  std::string timuC;  // the question, with its number
  int timeC = 0;      // seconds to answer the question

  CopyDTInfo();
  void update(const AnswerInfo& message);
  void timu(const AnswerTopic& question);
  void entered() override { clearAllData(); }
  void clearAllData();
};

class CopyTBInfo : public CopyInfoBase, public RefCounted {
 public:
  TbInfo standing;
  std::optional<TbRank> ranks;

  CopyTBInfo();
  void initInfo(const TbInfo& message);
  void initRank(const TbRank& message);
  void initOver(const TbAward& award);
  bool requireRank();  // true if the ranking is missing or too old; the caller then sends the request
  void entered() override { clearAllData(); }
  void clearAllData();

 private:
  bool hasStanding_ = false;  // false until the first report after entering; copper in that report is from an earlier visit, not a gain
  int64_t rankRequestedAtMs_ = 0;
};

class CopyYuanGuInfo : public CopyInfoBase {
 public:
  static size_t indexOf(int camp);
  std::array<CampwarInfo::Camp, 3> camps;
  int selfScore = 0, selfRank = 0;
  std::vector<YuanGuRankPlayerInfo> rankPlayerList;

  CopyYuanGuInfo();
  void infoUpdate(const CampwarInfo& message);
  void setRankData(const CampwarRank& message);
  void entered() override { clearAllData(); }
  void clearAllData();
};

class CopyYCInfo : public CopyInfoBase {
 public:
  int currentScore = 0;
  std::map<int, int> monsterList;  // number of catches, by monster id
  std::set<int> awardList;         // ids of the claimed tiers
  bool hadCard = true;             // no card is left to offer; true until the server says otherwise
  ServerTime monsterTime{};        // when the next swarm comes

  CopyYCInfo();
  int catchCount(int monsterId) const { return valueAt(monsterList, monsterId); }
  void initInfo(const YcdyInfo& message);
  void initCard(const YcdyCard& message);
  void initMonTime(const YcdyMonTime& message);
  void entered() override;
  void clearAllData();

 private:
  void offerCard();
};

namespace models {
extern Model<CopyDTInfo> copyDTInfo;
extern Model<CopyTBInfo> copyTBInfo;
extern Model<CopyYuanGuInfo> copyYGInfo;
extern Model<CopyYCInfo> copyYCInfo;
}  // namespace models
