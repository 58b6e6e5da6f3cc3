#pragma once
// Runs all data models without screens. Floating messages, and the events named in recordEvent(), are collected as a text.
//
//   recordEvent(*models::skillList, GlobalEventType::playerInfo_removeSkill, "gone");
//   recordEvent(*models::skillList, GlobalEventType::playerInfo_addSkill, "new", &SkillItemInfo::templateId);
//   EXPECT_EQ(takeRecorded(), "gone 101, new 102, learned, ...");
#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <sstream>
#include <string>
#include <vector>

#include "core/event.h"
#include "core/game.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/models.h"
#include "tests/support/game_data.h"

class ModelTest : public testing::Test, private Notice {
 protected:
  Game game;

  ModelTest() {
    clearTexts();  // an earlier test may have looked for them in vain
    installModels(game);
    useNotice(this);
  }
  ~ModelTest() override {
    useNotice(nullptr);
    clearTexts();
  }

  // Records `name` and the event's data. An event with a record needs `field`, the member by which the test recognises the record.
  template <template <class...> class Event, class... Data, class Field = std::identity>
  void recordEvent(auto& source, Event<Data...> event, const char* name, Field field = {}) {
    auto listener = std::make_shared<Listener<Field>>(*this, name, field);
    void (Listener<Field>::*record)(const Data&...) = &Listener<Field>::record;
    source.addEventListener(event, record, listener.get());
    listeners_.push_back(std::move(listener));
  }
  void record(std::string_view text) { recorded_.append(recorded_.empty() ? "" : ", ").append(text); }
  std::string takeRecorded() { return std::exchange(recorded_, ""); }  // what was collected since the last call
  void dropRecorded() { recorded_.clear(); }

 private:
  template <class Field>
  struct Listener : Owner {
    ModelTest& test;
    const char* name;
    Field field;
    Listener(ModelTest& t, const char* n, Field f) : test(t), name(n), field(f) {}
    void record(const auto&... data) {
      std::ostringstream line;
      line << name;
      ((line << ' ' << std::invoke(field, data)), ...);
      test.record(line.str());
    }
  };
  void showTip(std::string_view text) override { record(text); }
  void showCombatChange(int64_t before, int64_t gain) override { record("fight " + std::to_string(before) + "+" + std::to_string(gain)); }

  std::vector<std::shared_ptr<void>> listeners_;
  std::string recorded_;
};
