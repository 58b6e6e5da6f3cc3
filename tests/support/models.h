#pragma once
// Runs all data models without screens. Floating messages, and the events named in hears(), are collected as a text.
//
//   hears(selfInfo(), GlobalEventType::playerInfo_exp, "exp");
//   EXPECT_EQ(take(), "exp, got 200, ...");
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
    forgetTexts();
  }

  template <class... Data>
  void hears(EventDispatcher& model, EventType<Data...> event, const char* name) {
    model.addEventListener(event, &Listener::write, &listeners_.emplace_back(name, *this));
  }
  void note(std::string_view what) { heard_.append(heard_.empty() ? "" : ", ").append(what); }
  std::string take() { return std::exchange(heard_, ""); }  // returns what was collected since the last call

 private:
  struct Listener : Owner {
    const char* name;
    ModelTest& test;
    Listener(const char* n, ModelTest& t) : name(n), test(t) {}
    void write() { test.note(name); }
  };
  void tip(std::string_view text) override { note(text); }
  void fightChange(int64_t before, int64_t gain) override { note("fight " + std::to_string(before) + "+" + std::to_string(gain)); }

  std::deque<Listener> listeners_;
  std::string heard_;
};
