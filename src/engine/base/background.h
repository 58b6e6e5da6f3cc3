#pragma once
// Work away from the main thread, for the engine's own services.
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

#include "engine/base/ref.h"

namespace background {
enum class Lane { files, network };  // a slow server must not hold up a picture

void start(Lane lane, const Owner& owner, std::function<void()> work, std::function<void()> done);

// `work` runs on a worker: no nodes, owners or counted references there. Its result comes to `done` in step 3 of a
// later frame, in the order in which the work was asked for, unless the owner has ended.
template <class Work, class Done>
void run(Lane lane, const Owner& owner, Work work, Done done) {
  auto result = std::make_shared<std::optional<std::invoke_result_t<Work&>>>();
  start(
      lane, owner, [result, work = std::move(work)]() mutable { result->emplace(work()); },
      [result, done = std::move(done)] { done(std::move(**result)); });
}

void deliver(bool waitForFiles);
bool ending();  // long work looks here and gives up
void rest();    // finishes what was asked for and ends the workers, so that the process can be copied; the results come as ever
void stop();    // drops what still waits
}  // namespace background
