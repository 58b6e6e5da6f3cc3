#pragma once
// Runs all data models without screens. Floating messages, and the events named in recordEvent(), are collected as a text.
//
//   recordEvent(selfInfo(), GlobalEventType::playerInfo_exp, "exp");
//   EXPECT_EQ(takeRecorded(), "exp, got 200, ...");
#include <gtest/gtest.h>

#include <deque>
#include <string>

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
    installModels(game);
    useNotice(this);
  }
  ~ModelTest() override {
    useNotice(nullptr);
    clearTexts();
  }

  template <class... Data>
  void recordEvent(EventDispatcher& model, EventType<Data...> event, const char* name) {
    model.addEventListener(event, &Listener::record, &listeners_.emplace_back(name, *this));
  }
  void record(std::string_view text) { recorded_.append(recorded_.empty() ? "" : ", ").append(text); }
  std::string takeRecorded() { return std::exchange(recorded_, ""); }  // what was collected since the last call
  void dropRecorded() { recorded_.clear(); }

 private:
  struct Listener : Owner {
    const char* name;
    ModelTest& test;
    Listener(const char* n, ModelTest& t) : name(n), test(t) {}
    void record() { test.record(name); }
  };
  void showTip(std::string_view text) override { record(text); }
  void showCombatChange(int64_t before, int64_t gain) override { record("fight " + std::to_string(before) + "+" + std::to_string(gain)); }

  std::deque<Listener> listeners_;
  std::string recorded_;
};
