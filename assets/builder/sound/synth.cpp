/*
 * Synthesizes tones sample by sample and mixes them into one wave. `play` picks an instrument by
 * name, and each instrument hands `add` a function that returns its value at a time in seconds.
 * After all tones are in, `addRoom` lays echoes over the whole wave, `level` scales it to the
 * wanted peak, and `wav` turns it into a file. Tones may overlap and exceed the range from -1 to 1
 * until `level` has run.
 */
#include "builder/sound/synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <functional>
#include <numbers>
#include <numeric>

#include "engine/base/bytes.h"

namespace sound {

namespace {

constexpr double TAU = 2 * std::numbers::pi;
double mix(double a, double b, double share) { return a + (b - a) * share; }

// Noise that is the same in every build.
struct Noise {
  // Each tone that needs noise makes its own generator with this start value, so its noise does
  // not depend on the tones played before it.
  uint32_t state = 22222;
  // The state wraps at 32 bits; read as a signed number and divided by 2^31, it gives values from
  // -1 to 1.
  float operator()() { return static_cast<float>(static_cast<int32_t>(state = state * 1664525u + 1013904223u)) / 2147483648.f; }
};

// Adds to what is already there and lengthens the wave if needed. `tone` is called once per sample
// in rising order, which matters because several instruments keep state between calls.
void add(Wave& wave, size_t begin, size_t length, const std::function<double(double seconds)>& tone) {
  if (wave.size() < begin + length) wave.resize(begin + length);
  for (size_t i = 0; i < length; ++i) wave[begin + i] += static_cast<float>(tone(static_cast<double>(i) / SAMPLE_RATE));
}

// A plucked string. Its initial shape circulates in a buffer and is smoothed in each round.
void pluck(Wave& wave, size_t begin, double pitch, size_t duration, double loudness, double brightness, double seconds) {
  // Weights of the current and the previous sample; this filter delays the sound by `before` samples.
  double now = .5 + brightness * .45;
  double before = 1 - now;
  // One round must last exactly one period, including the delay of the filter. At 440 Hz and
  // brightness .85, that is 72.73 - .12 = 72.61 samples, so the buffer gets 73.
  double turn = SAMPLE_RATE / pitch - before;
  size_t length = static_cast<size_t>(std::ceil(turn));
  // The string rings for at most .9 seconds after its note ends.
  size_t ring = std::min(static_cast<size_t>(seconds * SAMPLE_RATE), duration + static_cast<size_t>(.9 * SAMPLE_RATE));
  // `ahead` is the fraction by which the buffer is too long, .39 in the example; without it the
  // string would sound too low. `keep` is the loss per round that leaves a thousandth of the
  // loudness after `seconds`.
  double ahead = static_cast<double>(length) - turn, keep = std::pow(.001, 1 / (seconds * pitch));
  constexpr double PLUCK_POSITION = .2;  // where the string is plucked, as a part of its length
  double tip = .01 + .05 * (1 - brightness);
  // Rises smoothly from 0 to 1 within `tip`. The difference of two such edges is a bump over the
  // first fifth of the string, and a duller string gets softer edges.
  auto edge = [tip](double x) { return .5 - .5 * std::cos(std::numbers::pi * std::clamp(x / tip, 0., 1.)); };
  std::vector<double> string(length);
  for (size_t i = 0; i < length; ++i)
    string[i] = edge(static_cast<double>(i) / static_cast<double>(length)) -
                edge(static_cast<double>(i) / static_cast<double>(length) - PLUCK_POSITION);
  // Removes the mean, which would only be an inaudible rumble.
  double mean = std::accumulate(string.begin(), string.end(), 0.) / static_cast<double>(length);
  for (double& point : string) point -= mean;
  size_t at = 0;
  double last = 0;
  add(wave, begin, ring, [&](double t) {
    // Reads between two samples to make up for the rounded buffer length. The next sample has not
    // been overwritten in this round yet.
    double value = mix(string[at], string[(at + 1) % length], ahead);
    string[at] = keep * (now * value + before * last);
    last = value;
    at = (at + 1) % length;
    // Fades in within 1/900 second and out during the last 1/12 second, so that neither end
    // clicks.
    return loudness * value * std::min({1., t * 900, (static_cast<double>(ring) / SAMPLE_RATE - t) * 12});
  });
}

void flute(Wave& wave, size_t begin, double pitch, size_t duration, double loudness) {
  Noise noise;
  double phase = 0, breath = 0;
  // The extra .12 seconds hold the fading, so the tone keeps its strength for the written
  // duration.
  double length = static_cast<double>(duration) / SAMPLE_RATE + .12;
  add(wave, begin, static_cast<size_t>(length * SAMPLE_RATE), [&](double t) {
    // The vibrato sets in after .25 seconds and grows for a third of a second, up to .6 percent of
    // the pitch.
    double trembling = std::min(1., std::max(0., t - .25) * 3) * .006 * std::sin(TAU * 5.1 * t);
    // The phase is summed up because the pitch varies; computing it from t alone would make it
    // jump.
    phase += pitch * (1 + trembling) / SAMPLE_RATE;
    // Smooths the noise, which takes the hiss out of the breath.
    breath += .12 * (noise() - breath);
    double swell = std::min({1., t / .09, (length - t) / .12});
    return loudness * swell * (std::sin(TAU * phase) + .22 * std::sin(2 * TAU * phase) + .08 * std::sin(3 * TAU * phase) + .1 * breath);
  });
}

// A whoosh: noise around a pitch that rises and falls.
void wind(Wave& wave, size_t begin, double pitch, size_t duration, double loudness) {
  constexpr double DAMPING = .45;
  Noise noise;
  double low = 0, band = 0;
  double length = static_cast<double>(duration) / SAMPLE_RATE + .05;
  add(wave, begin, static_cast<size_t>(length * SAMPLE_RATE), [&](double t) {
    double swell = std::sin(std::numbers::pi * t / length);
    // Sets the middle of the filter, which moves from .6 of the pitch up to 1.2 and back.
    double turn = 2 * std::sin(std::numbers::pi * pitch * (.6 + .6 * swell) / SAMPLE_RATE);
    // `low` must be updated first, as `band` uses its new value.
    low += turn * band;
    band += turn * (noise() - low - DAMPING * band);
    return loudness * swell * swell * band;
  });
}

void bell(Wave& wave, size_t begin, double pitch, double loudness) {
  add(wave, begin, static_cast<size_t>(1.6 * SAMPLE_RATE), [=](double t) {
    double sum = 0;
    // Each row holds a multiple of the pitch, its strength and its speed of fading. Higher
    // partials fade faster, so the sound grows duller as it rings.
    for (auto [partial, strength, fading] : {std::array{1., 1., 3.4}, {2.01, .45, 5.}, {3.02, .25, 8.}, {5.43, .12, 14.}})
      sum += strength * std::exp(-fading * t) * std::sin(TAU * pitch * partial * t);
    return loudness * .6 * sum * std::min(1., t * 700);
  });
}

// A small wooden block, hit with a soft mallet.
void wood(Wave& wave, size_t begin, double pitch, double loudness) {
  add(wave, begin, static_cast<size_t>(.12 * SAMPLE_RATE), [=](double t) {
    double body = std::sin(TAU * pitch * t) + .4 * std::sin(TAU * pitch * 2.72 * t) * std::exp(-60 * t);
    return loudness * body * std::exp(-46 * t) * std::min(1., t * 1400);
  });
}

void drum(Wave& wave, size_t begin, double pitch, double loudness) {
  add(wave, begin, static_cast<size_t>(.5 * SAMPLE_RATE), [=](double t) {
    // The pitch starts at 2.2 times its value and quickly falls to it: a drum of 100 Hz begins at
    // 220 Hz.
    double falling = pitch * t + pitch * .04 * (1 - std::exp(-30 * t));
    return loudness * 1.3 * std::sin(TAU * falling) * std::exp(-11 * t) * std::min(1., t * 500);
  });
}

// A delay with feedback.
struct Echo {
  std::vector<float> line;
  float feedback, soft = 0;
  size_t at = 0;
  Echo(double ms, double share) : line(static_cast<size_t>(ms * SAMPLE_RATE / 1000)), feedback(static_cast<float>(share)) {}
  float operator()(float in) {
    float out = line[at];
    // Each pass through the feedback loses some treble, as the sound does at a wall.
    soft += .45f * (out - soft);
    line[at] = in + feedback * soft;
    at = (at + 1) % line.size();
    return out;
  }
};

}  // namespace

bool play(Wave& wave, std::string_view instrument, size_t begin, double pitch, size_t duration, double loudness) {
  // Bell, wood and drum take no duration: they ring for a fixed time, however long the note is.
  if (instrument == "string") pluck(wave, begin, pitch, duration, loudness * .5, .85, 3.2);
  else if (instrument == "low") pluck(wave, begin, pitch, duration, loudness * .32, .5, 2.6);
  else if (instrument == "flute") flute(wave, begin, pitch, duration, loudness * .1);
  else if (instrument == "wind") wind(wave, begin, pitch, duration, loudness * .5);
  else if (instrument == "bell") bell(wave, begin, pitch, loudness * .3);
  else if (instrument == "wood") wood(wave, begin, pitch, loudness * .5);
  else if (instrument == "drum") drum(wave, begin, pitch, loudness * .5);
  else return false;
  return true;
}

void addRoom(Wave& wave, bool loops) {
  size_t length = wave.size();
  size_t tail = loops ? 0 : static_cast<size_t>(.6 * SAMPLE_RATE);
  // The delays in ms differ so that their echoes do not fall together and sound like a single
  // tone.
  Echo walls[] = {{29.7, .74}, {37.1, .72}, {41.1, .7}, {43.7, .68}};
  wave.resize(length + tail);
  Wave dry = wave;
  for (int round = loops ? 0 : 1; round < 2; ++round)  // for a loop, the first round only builds up the echoes
    for (size_t i = 0; i < wave.size(); ++i) {
      float echoes = 0;
      for (Echo& wall : walls) echoes += wall(dry[i]);
      if (round == 1) wave[i] = dry[i] + .11f * echoes;
    }
  // Fades out the last .3 seconds, counted backwards from the final sample, which becomes 0.
  for (size_t i = 0; i < tail; ++i) wave[wave.size() - 1 - i] *= std::min(1.f, static_cast<float>(i) / (.3f * SAMPLE_RATE));
}

void level(Wave& wave, double loudest) {
  // The small start value prevents a division by zero for a silent wave.
  float top = 1e-6f;
  for (float sample : wave) top = std::max(top, std::abs(sample));
  for (float& sample : wave) sample *= static_cast<float>(loudest) / top;
}

std::string wav(const Wave& wave) {
  size_t size = wave.size() * 2;
  ByteWriter out;
  // The size in the header leaves out the first 8 bytes: 36 bytes of header follow them, then the
  // samples. The format fields say: uncompressed, one channel, 2 bytes per sample.
  out.raw("RIFF")
      .uint32(36 + size)
      .raw("WAVEfmt ")
      .uint32(16)
      .int16(1)
      .int16(1)
      .uint32(SAMPLE_RATE)
      .uint32(SAMPLE_RATE * 2)
      .int16(2)
      .int16(16);
  out.raw("data").uint32(size);
  // Without the clamp, a value beyond 1 would not fit into 16 bits.
  for (float sample : wave) out.int16(std::clamp(sample, -1.f, 1.f) * 32767);
  return out.take();
}

}  // namespace sound
