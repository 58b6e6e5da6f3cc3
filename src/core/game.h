#pragma once
// The running game. Each feature has one function that adds what it offers:
//
//   void installMail(Game& game) {
//     game.keep<PanelSlot<LetterPanel>>(ModuleType::letter);  // listens and opens its panel as long as the game runs
//   }
#include <memory>
#include <utility>
#include <vector>

class Game {
 public:
  Game();  // from now on each frame runs the ticks
  Game(const Game&) = delete;
  Game& operator=(const Game&) = delete;
  ~Game();  // all that was installed goes, the latest first

  template <class Kind, class... Args>
  Kind& keep(Args&&... args) {
    auto object = std::make_shared<Kind>(std::forward<Args>(args)...);
    kept_.push_back(object);
    return *object;
  }

 private:
  std::vector<std::shared_ptr<void>> kept_;
};
