/*
 * Runs jobs on three threads for each lane and hands their results back to the main thread.
 * start() stores a job in `jobs`, which owns it, and puts a plain pointer into the queue of its
 * lane. A worker takes it, runs `work` without the lock and marks it finished; deliverResults()
 * then removes it and calls `done`. The lock guards the queues and the finished marks, while
 * `jobs` itself belongs to the main thread.
 */
#include "engine/base/background.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace background {
namespace {
struct Job {
  Lane lane;
  LifeLine owner;  // used only on the main thread, like `done`
  std::function<void()> work, done;
  bool finished = false;
};

struct Workers {
  std::mutex lock;
  std::condition_variable more, finished;
  std::deque<Job*> waiting[2];  // one queue for each lane
  std::vector<std::thread> threads;
  std::atomic<bool> isStopping = false;
  std::vector<std::unique_ptr<Job>> jobs;  // in the order of the requests; used only on the main thread

  ~Workers() { stop(); }

  void startThreads() {
    constexpr int THREADS_PER_LANE = 3;
    for (int i = 0; i < THREADS_PER_LANE; ++i)
      for (auto& queue : waiting) threads.emplace_back([this, &queue] { runJobs(queue); });
  }

  void runJobs(std::deque<Job*>& queue) {
    std::unique_lock guard(lock);
    while (true) {
      more.wait(guard, [&] { return isStopping || !queue.empty(); });
      if (isStopping) return;
      Job* job = queue.front();
      queue.pop_front();
      guard.unlock();
      job->work();
      guard.lock();
      job->finished = true;
      finished.notify_all();
    }
  }

  void endThreads() {
    {
      std::scoped_lock guard(lock);
      // Set under the lock. Otherwise a worker that has just checked the condition, but does not
      // sleep yet, could miss the notification, and join() would wait forever.
      isStopping = true;
    }
    more.notify_all();
    for (auto& thread : threads) thread.join();
    threads.clear();
    // Lets a later start() create new threads.
    isStopping = false;
  }

  void stop() {
    endThreads();
    for (auto& queue : waiting) queue.clear();
    // The workers hold plain pointers to these jobs, so the jobs may go only after the threads
    // have ended.
    jobs.clear();
  }
};

Workers& workers() {
  static Workers workers;
  return workers;
}
}  // namespace

void start(Lane lane, const Owner& owner, std::function<void()> work, std::function<void()> done) {
  Workers& pool = workers();
  if (pool.threads.empty()) pool.startThreads();
  pool.jobs.push_back(std::make_unique<Job>(Job{lane, owner.lifeLine(), std::move(work), std::move(done)}));
  {
    std::scoped_lock guard(pool.lock);
    pool.waiting[static_cast<int>(lane)].push_back(pool.jobs.back().get());
  }
  // Both lanes wait on one condition. Waking a single thread could reach one of the other lane,
  // which would sleep again and leave the job waiting.
  pool.more.notify_all();
}

void deliverResults(bool waitForFiles) {
  Workers& pool = workers();
  if (pool.jobs.empty()) return;
  std::vector<std::unique_ptr<Job>> ready;
  {
    std::unique_lock guard(pool.lock);
    if (waitForFiles)
      pool.finished.wait(guard, [&] {
        return std::all_of(pool.jobs.begin(), pool.jobs.end(), [](auto& job) { return job->finished || job->lane != Lane::files; });
      });
    // Keeps the order of requests in both parts. If B of A, B, C is still running, B stays and A,
    // C are delivered.
    auto running = std::stable_partition(pool.jobs.begin(), pool.jobs.end(), [](auto& job) { return !job->finished; });
    ready.assign(std::make_move_iterator(running), std::make_move_iterator(pool.jobs.end()));
    pool.jobs.erase(running, pool.jobs.end());
  }
  // The lock is free here and the jobs are out of the list, so `done` may call start(). The owner
  // is checked just before each call, because an earlier `done` may have disposed of it.
  for (auto& job : ready)
    if (job->owner.isAlive()) job->done();
}

void finishAll() {
  Workers& pool = workers();
  {
    std::unique_lock guard(pool.lock);
    pool.finished.wait(guard, [&] { return std::ranges::all_of(pool.jobs, [](auto& job) { return job->finished; }); });
  }
  pool.endThreads();
}

bool isStopping() { return workers().isStopping; }
void stop() { workers().stop(); }
}  // namespace background
