#pragma once
// Sends requests to the customer service on the web. They contain personal data and the token that logIn() gets, so they must never be
// logged. Without the token, only logIn() sends anything. `onAnswer` is not called once `requester` has been destroyed. If no JSON comes
// back, the send... functions call `onAnswer` with an empty Json, and the request... functions do not call it.

#include <functional>
#include <string>

#include "engine/base/json.h"
#include "engine/base/ref.h"

namespace SupportService {

using AnswerHandler = std::function<void(const Json& answer)>;

struct Contact {
  std::string name, phone, qq;
  static Contact load();
  void save() const;
  bool isComplete() const { return !name.empty() && !phone.empty() && !qq.empty(); }
};
struct Question {
  int64_t type = 0;
  std::string title, machine, content;
};

void logIn(Owner& requester);  // stores the token in models::gmInfo
void requestTypes(Owner& requester, AnswerHandler onAnswer);
void sendQuestion(Owner& requester, const Question& question, const Contact& contact, AnswerHandler onAnswer);
void requestPage(Owner& requester, int page, AnswerHandler onAnswer);
void requestQuestion(Owner& requester, int64_t id, AnswerHandler onAnswer);
void sendAddition(Owner& requester, int64_t id, const std::string& content, AnswerHandler onAnswer);
void sendRating(Owner& requester, int64_t id, int award, AnswerHandler onAnswer);
void sendComplaint(Owner& requester, int64_t id, int reason, const std::string& content, AnswerHandler onAnswer);

bool isSuccess(const Json& answer);

}  // namespace SupportService
