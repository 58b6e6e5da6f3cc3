#pragma once
// Runs work on other threads, for the engine's own services.
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

#include "engine/base/ref.h"

namespace background {
enum class Lane { files, network };  // separate threads, so that a slow server does not delay pictures

void start(Lane lane, const Owner& owner, std::function<void()> work, std::function<void()> done);

// `work` runs on a background thread and must not use nodes, owners or counted references. `done` gets the result on the main thread,
// before a frame is drawn, unless the owner was disposed of or destroyed. Results that are ready together come in order of request.
template <class Work, class Done>
void run(Lane lane, const Owner& owner, Work work, Done done) {
  auto result = std::make_shared<std::optional<std::invoke_result_t<Work&>>>();
  start(
      lane, owner, [result, work = std::move(work)]() mutable { result->emplace(work()); },
      [result, done = std::move(done)] { done(std::move(**result)); });
}

void deliverResults(bool waitForFiles);  // calls `done` for all finished work; if waitForFiles, first finishes all work of Lane::files
bool isStopping();                       // true while the background threads are being stopped: long work checks this and gives up
void finishAll();  // finishes all work and ends the threads, so that the process can be forked; results are delivered as usual
void stop();       // ends the threads and drops pending work
}  // namespace background
