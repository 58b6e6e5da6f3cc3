/*
 * Sends what the player does with tasks and describes the updates by which the server reports
 * their state. The requests have no answer record, so a caller learns the outcome from a later
 * update and not from a return value. TaskUpdate brings a list of tasks, while the daily chains
 * have single records of their own. A task in that list is either finished or running, and its
 * layout depends on which.
 */
#pragma once
#include <string>
#include <vector>

#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/values.h"

struct TaskUpdate {
  struct Task {
    int taskId = 0;
    bool submitted = false;
    // For a finished task:
    enum Kind : int { doneBefore = 0, justHandedIn = 2 };  // the triggers of a task run when it was just handed in
    // Says something only if submitted is true: a running task does not carry it and keeps the
    // default 0, which equals doneBefore.
    Kind kind{};
    int dayLeftCount = 0;
    ServerTime finishDate{};
    // For a running task:
    bool justAccepted = false;
    int missionIndex = 0;
    std::string needCounts;  // how many are still missing, for each requirement: "3" or "3,1"
    void fields(auto& io) {
      io.int32(taskId).boolean(submitted);
      // submitted must be passed before this test, since it decides which fields follow. A
      // finished task goes on with a byte, a byte and an int32, a running one with a flag, an
      // int32 and a text.
      if (submitted) io.byte(kind).byte(dayLeftCount).int32(finishDate);
      else io.flag(justAccepted).int32(missionIndex).text(needCounts);
    }
  };
  std::vector<Task> tasks;
  void fields(auto& io) { io.template list<int32_t>(tasks); }
};

// The state of a daily chain of tasks.
struct TaskRingRecord {
  static constexpr int AWAKENING_RINGS_PER_DAY = 10;  // the other chains have QuickFinishRequest::RINGS_PER_DAY
  // TASK_CLUB_UPDATE and TASK_WAKE_UP_UPDATE share this record, and only the message number tells
  // the chains apart.
  int taskId = 0, amount = 0, awardTimes = 0;
  bool isNextOffered = false;
  void fields(auto& io) { io.int32(taskId).byte(amount).byte(awardTimes).flag(isNextOffered); }
};
struct TaskZhenyaoUpdate {
  int taskId = 0, amount = 0, star = 0, hadRefleshTimes = 0, awardTimes = 0;
  bool isNextOffered = false;
  // star and hadRefleshTimes lie between amount and awardTimes, so this message cannot be read as
  // a TaskRingRecord.
  void fields(auto& io) { io.int32(taskId).byte(amount).byte(star).byte(hadRefleshTimes).byte(awardTimes).flag(isNextOffered); }
};

struct TaskRequest {
  int taskId = 0;
  void fields(auto& io) { io.int32(taskId); }
};
struct TaskRefreshRequest {
  int kind = 0;
  void fields(auto& io) { io.byte(kind); }
};
struct TaskClientRequest {
  int taskId = 0, value = 0;
  void fields(auto& io) { io.int32(taskId).byte(value); }
};

MESSAGE(TASK_ACCEPT, 20311, TaskRequest, NotSent)
MESSAGE(TASK_CANCEL, 20312, TaskRequest, NotSent)
MESSAGE(TASK_CLIENT, 20313, TaskClientRequest, NotSent)
MESSAGE(TASK_CLUB_UPDATE, 20314, NotSent, TaskRingRecord)
MESSAGE(TASK_LINGZHU_REFRESH, 20315, TaskRefreshRequest, NotSent)
MESSAGE(TASK_SUBMIT, 20317, TaskRequest, NotSent)
MESSAGE(TASK_UPDATE, 20318, NotSent, TaskUpdate)
MESSAGE(TASK_WAKE_UP_UPDATE, 20319, NotSent, TaskRingRecord)
MESSAGE(TASK_ZHENYAO_REFRESH, 20320, TaskRefreshRequest, NotSent)
MESSAGE(TASK_ZHENYAO_UPDATE, 20321, NotSent, TaskZhenyaoUpdate)

namespace CommonMessageAdder {
inline void sendAcceptTask(int taskId) { serverSocket().send(MessageType::TASK_ACCEPT, {taskId}); }
inline void sendSubmitTask(int taskId) { serverSocket().send(MessageType::TASK_SUBMIT, {taskId}); }
inline void sendCancelTask(int taskId) { serverSocket().send(MessageType::TASK_CANCEL, {taskId}); }
inline void sendZhenyaoReflesh(int kind) { serverSocket().send(MessageType::TASK_ZHENYAO_REFRESH, {kind}); }
inline void sendLingzhuReflesh(int kind) { serverSocket().send(MessageType::TASK_LINGZHU_REFRESH, {kind}); }
// value is sent as a single byte although it is an int here.
inline void sendClient(int taskId, int value = 0) { serverSocket().send(MessageType::TASK_CLIENT, {taskId, value}); }
}  // namespace CommonMessageAdder
