#pragma once
// The player's mail. Unread letters come first, then the read ones; both are sorted from new to old.
#include <vector>

#include "core/event.h"
#include "data/model/goods/goods_info.h"
#include "data/model/model.h"
#include "engine/base/ref.h"
#include "protocol/mail.h"

struct LetterItemInfo : RefCounted, LetterRecord {
  std::vector<Ref<GoodsInfo>> goodsList;  // attached items, including money

  explicit LetterItemInfo(const LetterRecord& record);
  double leftDay() const;
  bool canReceiveGoods() const;  // whether an attachment has not been taken yet
};

class LetterInfoList : public EventDispatcher {
 public:
  void updates(const LetterUpdate& message);
  void removeLetters(int64_t letterId);
  void removeLettersAll(const std::vector<int64_t>& letterIds);
  void changeReadState(int64_t letterId, bool read);
  Ref<LetterItemInfo> changeAttachState(int64_t letterId, int fetchState);
  void clearAllData() { letterList_.clear(); }

  const std::vector<Ref<LetterItemInfo>>& getLetterList() const { return letterList_; }
  Ref<LetterItemInfo> getLetter(int64_t letterId) const;
  int getUnReadOrAttachCount() const;  // number of letters that are unread or still have an attachment

 private:
  std::vector<Ref<LetterItemInfo>> letterList_;
};

namespace models {
extern Model<LetterInfoList> letterInfoList;
}
