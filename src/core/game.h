#pragma once
// The running game. Each feature has one function that installs its parts:
//
//   void installMail(Game& game) {
//     game.install<PanelSlot<LetterPanel>>(ModuleType::letter);  // opens the panel on its event as long as the game runs
//   }
#include <memory>
#include <utility>
#include <vector>

class Game {
 public:
  Game();  // from now on, calls the functions registered in ticks() every frame
  Game(const Game&) = delete;
  Game& operator=(const Game&) = delete;
  ~Game();  // destroys everything installed, the latest first

  template <class Kind, class... Args>
  Kind& install(Args&&... args) {
    auto object = std::make_shared<Kind>(std::forward<Args>(args)...);
    parts_.push_back(object);
    return *object;
  }

 private:
  std::vector<std::shared_ptr<void>> parts_;
};
