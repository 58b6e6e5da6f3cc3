#pragma once
// The titles that a player owns, and the one that is shown.
#include <vector>

#include "core/event.h"
#include "core/server_time.h"
#include "engine/base/ref.h"

struct TitleTemplateInfo;

class TitleInfo : public RefCounted {
 public:
  int templateId = 0;
  ServerTime time{};  // when the title expires

  explicit TitleInfo(int id, ServerTime end = ServerTime::never) : templateId(id), time(end) {}
  const TitleTemplateInfo* getTemplate() const;
};

class TitleList : public EventDispatcher {
 public:
  int getCurrentTitleId() const { return currentTitleId_; }  // the title shown; 0 = none
  void setCurrentTitleId(int id);
  int getTempTitleId() const { return tempTitleId_; }  // the title that replaces the current one in the camp war; 0 = none
  void setTempTitleId(int id);

  const std::vector<Ref<TitleInfo>>& getList() const { return list_; }
  Ref<TitleInfo> getTitle(int templateId) const;
  void addTitle(Ref<TitleInfo> title);  // does nothing if the player already owns the title
  void removeTitle(int templateId);
  int getTitleCount(int type) const;
  void clearAllData();

 private:
  std::vector<Ref<TitleInfo>> list_;
  int currentTitleId_ = 0, tempTitleId_ = 0;
};
