/*
 * Joins the lines of the sources, asked anew on each call, and stops once `most` counted lines are
 * in.
 */
#include "core/unfinished.h"

Unfinished& unfinished() {
  static Unfinished all;
  return all;
}

std::string Unfinished::text(int most) const {
  std::string text;
  for (const auto& [source, lines] : sources_)
    for (const Line& line : lines()) {
      if (most <= 0) return text;
      if (line.counted) --most;
      text = line.first ? line.text + text : text + line.text;
    }
  return text;
}
