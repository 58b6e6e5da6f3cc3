#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct TitleTemplateInfo {
  enum Type : int { growth = 1, honour = 2, special = 4, channel = 6 };
  enum Source : int { text = 0, picture = 1, effect = 2 };
  static constexpr int GAME_MASTER = 400;             // title of a game master; all titles with higher ids are for game masters too
  static constexpr int OF_MEN = 319, OF_WOMEN = 320;  // two versions of one title

  int id = 0;
  std::string name;
  Type type{};   // tab that lists the title
  int time = 0;  // how long it lasts, in seconds; 0 = for ever
  int fight = 0;
  std::vector<PropertyInfo> propertys;
  std::string descript;
  std::string picPath;  // a picture, or the number of an effect
  int quality = 0;
  Source resouceType = text;             // how the title is drawn
  std::vector<std::string> agentIdList;  // distribution channels whose clients show the title, such as "12_3001"; empty = all

  void fields(auto& io) {
    io.int32(id).text(name).byte(type).int32(time).int32(fight);
    column::properties(io, propertys);
    io.text(descript).text(picPath).byte(quality).byte(resouceType);
    column::pieces(io, agentIdList, ',');
  }
  bool isForThisChannel() const;
};

class TitleTemplateList : public TemplateList<TitleTemplateInfo, &TitleTemplateInfo::id> {
 public:
  const std::vector<const TitleTemplateInfo*>& getTitlesByType(TitleTemplateInfo::Type type) const;  // in the order of the file

 private:
  int64_t beginTable(ByteReader& block) override {
    byType_.clear();
    return TemplateList::beginTable(block);
  }
  void indexRow(const TitleTemplateInfo& title) override { byType_[title.type].push_back(&title); }
  std::map<TitleTemplateInfo::Type, std::vector<const TitleTemplateInfo*>> byType_;
};

namespace allTemplates {
extern Table<TitleTemplateList> titleTemplateList;
}
