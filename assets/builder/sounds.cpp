/*
 * Turns scores into sound files and copies recordings beside them. A score is read line by line:
 * settings change the `Score`, and other lines name an instrument and its signs, whose tones are
 * added to the shared wave. Each instrument counts its own signs, so lines of different
 * instruments sound together. Nothing is done while the stamp matches the builder's code and the
 * sources.
 */
#include "builder/sounds.h"

#include <cmath>
#include <map>
#include <sstream>

#include "builder/sound/synth.h"

namespace {

// Returns the frequency of a note such as "F#4" in Hz, or 0 if it is no note.
double pitchOf(const std::string& note) {
  static const std::map<char, int> STEPS = {{'C', 0}, {'D', 2}, {'E', 4}, {'F', 5}, {'G', 7}, {'A', 9}, {'B', 11}};
  auto step = STEPS.find(note[0]);
  if (step == STEPS.end() || note.size() < 2 || !std::isdigit(static_cast<unsigned char>(note.back()))) return 0;
  // Counts semitones so that A4 is (4 + 1) * 12 + 9 = 69, which gives 440 Hz. C4 is 60, nine
  // semitones lower, or about 261.6 Hz.
  int key = (note.back() - '0' + 1) * 12 + step->second + (note[1] == '#');
  return 440 * std::pow(2, (key - 69) / 12.);
}

struct Score {
  // Only a reference, so the path must outlive the score.
  const fs::path& file;
  sound::Wave wave;
  double tempo = 90, loudness = .5;
  bool loops = false;
  // How many signs (notes, "-" and ".") each instrument has played. Its next line continues there.
  std::map<std::string, size_t> signsPlayed;

  // A sign lasts half a beat.
  size_t sampleOf(size_t sign) const { return static_cast<size_t>(static_cast<double>(sign) * 30 / tempo * sound::SAMPLE_RATE); }

  // Bar lines are dropped before counting and take no time. A "-" prolongs the note before it in
  // the same line, and "." is a rest: "A4 - - ." sounds for three signs and is silent for one.
  void playLine(const std::string& instrument, std::istringstream& signs) {
    std::vector<std::string> steps;
    for (std::string sign; signs >> sign;)
      if (sign != "|") steps.push_back(sign);
    size_t& from = signsPlayed[instrument];
    for (size_t i = 0; i < steps.size(); ++i) {
      if (steps[i] == "-" || steps[i] == ".") continue;
      size_t end = i + 1;
      while (end < steps.size() && steps[end] == "-") ++end;
      // Notes joined by "+" start together, as in "C4+E4".
      std::istringstream chord(steps[i]);
      for (std::string note; std::getline(chord, note, '+');) {
        double pitch = pitchOf(note);
        // The first of every four signs is louder. The count includes earlier lines of the
        // instrument, so the accent stays in step.
        double accent = (from + i) % 4 ? .85 : 1;
        if (pitch <= 0) fail(file, "no note: " + note);
        if (!sound::play(wave, instrument, sampleOf(from + i), pitch, sampleOf(end - i), accent))
          fail(file, "no instrument: " + instrument);
      }
    }
    from += steps.size();
  }

  // Adds the sound that rings on after the end of a loop to its beginning.
  void closeLoop() {
    size_t signs = 0;
    for (auto& [instrument, count] : signsPlayed) signs = std::max(signs, count);
    // The loop is as long as the instrument with the most signs.
    size_t end = sampleOf(signs);
    if (!loops || wave.size() <= end) return;
    for (size_t i = end; i < wave.size(); ++i) wave[i - end] += wave[i];
    wave.resize(end);
  }
};

std::string playScore(const fs::path& file) {
  Score score{.file = file};
  std::istringstream in(readFile(file));
  for (std::string line; std::getline(in, line);) {
    std::istringstream words(line.substr(0, line.find("//")));
    std::string first;
    if (!(words >> first)) continue;
    // Positions are counted from the start of the score at the current tempo, so the tempo belongs
    // before the first notes. The loudness takes effect only at the end, for the whole sound.
    if (first == "tempo") words >> score.tempo;
    else if (first == "loud") words >> score.loudness;
    else if (first == "loop") score.loops = true;
    else score.playLine(first, words);
  }
  // The loop must have its final length before the room is added, because its echoes wrap around
  // at that length. The level comes last, as echoes change the peak.
  score.closeLoop();
  sound::addRoom(score.wave, score.loops);
  sound::level(score.wave, score.loudness);
  return sound::wav(score.wave);
}

}  // namespace

void makeSounds(const fs::path& sources, const fs::path& builderSources, const fs::path& target) {
  auto scores = findFiles(sources, ".txt");
  Stamp stamp(target / "sounds.stamp", hashOfFiles(builderSources, ".h .cpp") ^ hashOfFiles(sources, ".txt .mp3"));
  if (!stamp.startIfChanged()) return;
  auto recordings = findFiles(sources, ".mp3");
  std::set<fs::path> names;
  for (auto* each : {&scores, &recordings})
    for (auto& source : *each) names.insert(source.stem());
  // `names` must contain the recordings as well as the scores, or the copies would be removed
  // here.
  removeFilesExcept(target, names);  // sounds whose score or recording was renamed or deleted
  runInParallel(scores.size(), [&](size_t i) { writeIfChanged(target / (scores[i].stem().string() + ".mp3"), playScore(scores[i])); });
  for (auto& recording : recordings) writeIfChanged(target / recording.filename(), readFile(recording));
  stamp.save();
}
