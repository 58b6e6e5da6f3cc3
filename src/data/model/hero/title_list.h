#pragma once
// The titles of a player: those it owns, and the one it wears.
#include <vector>

#include "core/event.h"
#include "engine/base/ref.h"

struct TitleTemplateInfo;

class TitleInfo : public RefCounted {
 public:
  int templateId = 0;
  int64_t time = 0;  // when it ends, in seconds; 0 = never

  explicit TitleInfo(int id, int64_t end = 0) : templateId(id), time(end) {}
  const TitleTemplateInfo* getTemplate() const;
};

class TitleList : public EventDispatcher {
 public:
  int getCurrentTitleId() const { return currentTitleId_; }  // worn; 0 = none
  void setCurrentTitleId(int id);
  int getTempTitleId() const { return tempTitleId_; }  // takes its place in one copy
  void setTempTitleId(int id);

  const std::vector<Ref<TitleInfo>>& getList() const { return list_; }
  Ref<TitleInfo> getTitle(int templateId) const;
  void addTitle(Ref<TitleInfo> title);  // an owned one stays as it is
  void removeTitle(int templateId);
  int getTitleCount(int type) const;
  void clearAllData();

 private:
  std::vector<Ref<TitleInfo>> list_;
  int currentTitleId_ = 0, tempTitleId_ = 0;
};
