#pragma once
// The customer service on the web. Queries hold the token and personal data: they never go into a log.
// An answer whose asker is gone is dropped; without a token nothing is asked. Where no JSON comes back, the ask... functions stay silent,
// and those that hand something in answer with nothing.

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

void logIn(Owner& asker);  // into models::gmInfo
void askTypes(Owner& asker, Answer answer);
void submit(Owner& asker, const Question& question, const Contact& contact, Answer answer);
void askPage(Owner& asker, int page, Answer answer);
void askQuestion(Owner& asker, int64_t id, Answer answer);
void addInformation(Owner& asker, int64_t id, const std::string& content, Answer answer);
void rate(Owner& asker, int64_t id, int award, Answer answer);
void complain(Owner& asker, int64_t id, int reason, const std::string& content, Answer answer);

bool succeeded(const Json& answer);

}  // namespace SupportService
