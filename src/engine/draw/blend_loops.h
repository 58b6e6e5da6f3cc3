// Loops that blend rows of pixels. blend.cpp includes this file once for each SIMD register width, each time inside another namespace.

using Lanes = uint32_t __attribute__((vector_size(LANE_BYTES)));   // several pixels at once
using Halves = uint16_t __attribute__((vector_size(LANE_BYTES)));  // two channels of each pixel
constexpr int PIXELS_PER_STEP = LANE_BYTES / 4;

inline Lanes load(const uint32_t* from) {
  Lanes pixels;
  std::memcpy(&pixels, from, sizeof pixels);
  return pixels;
}

// Multiplies each channel by a factor of 0 to 256, then divides it by 256.
inline Lanes times(Lanes pixels, Lanes alphaGreen, Lanes redBlue) {
  Halves even = (Halves)(pixels & EVEN) * (Halves)redBlue >> 8;
  Halves odd = (Halves)(pixels >> 8 & EVEN) * (Halves)alphaGreen;
  return (Lanes)even | ((Lanes)odd & ODD);
}

// Alpha blending: the more transparent the upper pixel is, the more the lower one counts.
inline Lanes laidOver(Lanes below, Lanes above) {
  Lanes through = 256 - (above >> 24);
  through |= through << 16;
  return above + times(below, through, through);
}

inline Lanes covering(Lanes, Lanes above) { return above; }

// Calls `work(below, above)` for all pixels; the last few go through registers that are only partly filled.
template <class Work>
inline void each(uint32_t* to, const uint32_t* from, int count, Work work) {
  for (; count >= PIXELS_PER_STEP; count -= PIXELS_PER_STEP, to += PIXELS_PER_STEP, from += PIXELS_PER_STEP) {
    Lanes done = work(load(to), load(from));
    std::memcpy(to, &done, sizeof done);
  }
  if (count <= 0) return;
  uint32_t below[PIXELS_PER_STEP] = {}, above[PIXELS_PER_STEP] = {};
  for (int i = 0; i < count; ++i) {
    below[i] = to[i];
    above[i] = from[i];
  }
  Lanes done = work(load(below), load(above));
  for (int i = 0; i < count; ++i) to[i] = done[i];
}

void drawRuns(uint32_t* to, const uint32_t* pixels, const Run* run, const Run* end, int left, int right) {
  for (; run != end; ++run) {
    int start = run->from > left ? run->from : left;
    int count = (run->to < right ? run->to : right) - start;
    const uint32_t* from = pixels + run->at + (start - run->from);
    if (run->opaque) each(to + start, from, count, covering);
    else each(to + start, from, count, laidOver);
  }
}

void blendTinted(uint32_t* to, const uint32_t* from, int count, const TintFactors& factors) {
  Lanes alphaGreen = Lanes{} + factors.alphaGreen, redBlue = Lanes{} + factors.redBlue;
  each(to, from, count, [=](Lanes below, Lanes above) { return laidOver(below, times(above, alphaGreen, redBlue)); });
}

void drawTintedRuns(uint32_t* to, const uint32_t* pixels, const Run* run, const Run* end, int left, int right, const TintFactors& factors) {
  for (; run != end; ++run) {
    int start = run->from > left ? run->from : left;
    int count = (run->to < right ? run->to : right) - start;
    blendTinted(to + start, pixels + run->at + (start - run->from), count, factors);
  }
}

void blendColour(uint32_t* to, uint32_t colour, int count) {
  Lanes above = Lanes{} + colour;
  each(to, to, count, [=](Lanes below, Lanes) { return laidOver(below, above); });
}

void mixRows(uint32_t* to, const uint32_t* from, int rowLength, const MixWeights& rows, int count) {
  from += static_cast<size_t>(rows.first) * rowLength;
  for (int x = 0; x < count; x += PIXELS_PER_STEP) {
    int pixelCount = count - x < PIXELS_PER_STEP ? count - x : PIXELS_PER_STEP;
    Halves even = Halves{} + 128, odd = even;
    for (int i = 0; i < rows.count; ++i) {
      const uint32_t* row = from + static_cast<size_t>(i) * rowLength + x;
      Lanes pixels{};
      if (pixelCount == PIXELS_PER_STEP) pixels = load(row);
      else
        for (int k = 0; k < pixelCount; ++k) pixels[k] = row[k];
      even += (Halves)(pixels & EVEN) * rows.share[i];
      odd += (Halves)(pixels >> 8 & EVEN) * rows.share[i];
    }
    Lanes mixed = (Lanes)(even >> 8) | ((Lanes)odd & ODD);
    if (pixelCount == PIXELS_PER_STEP) std::memcpy(to + x, &mixed, sizeof mixed);
    else
      for (int k = 0; k < pixelCount; ++k) to[x + k] = mixed[k];
  }
}

constexpr PixelLoops loops{drawRuns, drawTintedRuns, blendTinted, blendColour, mixRows};
