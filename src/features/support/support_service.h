#pragma once
// Sends requests to the customer service on the web. They contain personal data and the token that logIn() gets, so they must never be
// logged. Without the token, only logIn() sends anything. `answer` is not called once `asker` has been destroyed. If no JSON comes back,
// the functions that submit something call `answer` with an empty Json, and the ask... functions do not call it.

#include <functional>
#include <string>

#include "engine/base/json.h"
#include "engine/base/ref.h"

namespace SupportService {

using Answer = std::function<void(const Json& answer)>;

struct Contact {
  std::string name, phone, qq;
  static Contact stored();
  void store() const;
  bool complete() const { return !name.empty() && !phone.empty() && !qq.empty(); }
};
struct Question {
  int64_t type = 0;
  std::string title, machine, content;
};

void logIn(Owner& asker);  // stores the token in models::gmInfo
void askTypes(Owner& asker, Answer answer);
void submit(Owner& asker, const Question& question, const Contact& contact, Answer answer);
void askPage(Owner& asker, int page, Answer answer);
void askQuestion(Owner& asker, int64_t id, Answer answer);
void addInformation(Owner& asker, int64_t id, const std::string& content, Answer answer);
void rate(Owner& asker, int64_t id, int award, Answer answer);
void complain(Owner& asker, int64_t id, int reason, const std::string& content, Answer answer);

bool succeeded(const Json& answer);

}  // namespace SupportService
