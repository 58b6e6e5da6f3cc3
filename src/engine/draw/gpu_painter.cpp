/*
 * Collects the pieces of a frame as triangles and hands them to SDL in batches. paint() only
 * records vertices, indices and batch starts. submit() clears the target and replays the batches
 * in the order of painting, creating SDL textures through upload() when a batch first needs them.
 * beginFrame() empties the recording, so until then submit() can repeat the same frame. The SDL
 * textures outlive the frame and stay in uploaded_ until forget() or forgetAll() destroys them.
 */
#include "engine/draw/gpu_painter.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/draw/blend.h"

namespace {

// Converts a texture to colours without premultiplied alpha, as SDL needs them. Transparent pixels get the colour of their neighbours,
// because the graphics card mixes neighbouring pixels.
std::vector<uint32_t> separated(const Texture& texture, bool grey) {
  const uint32_t* pixels = texture.whole().pixels;
  int w = texture.w, h = texture.h;
  std::vector<uint32_t> plain(static_cast<size_t>(w) * h);
  for (size_t i = 0; i < plain.size(); ++i) {
    uint32_t pixel = grey ? greyed(pixels[i]) : pixels[i];
    uint32_t alpha = pixel >> 24;
    bool isTranslucent = alpha > 0 && alpha < 255;
    // Divides by alpha with rounding, so it may only be called for a translucent pixel. At alpha
    // 128, a stored 64 becomes (64 * 255 + 64) / 128 = 128.
    auto unmultiplied = [&](int shift) { return ((pixel >> shift & 255) * 255 + alpha / 2) / alpha << shift; };
    plain[i] = isTranslucent ? alpha << 24 | unmultiplied(16) | unmultiplied(8) | unmultiplied(0) : pixel;
  }
  for (int y = 0; y < h; ++y) {
    for (int x = 0; x < w; ++x) {
      uint32_t& pixel = plain[static_cast<size_t>(y) * w + x];
      if (pixel >> 24) continue;
      // Alpha stays 0 in a filled pixel, so later pixels don't take it for a visible neighbour and
      // colours spread by one pixel only. If several neighbours are visible, the last in the list
      // wins.
      for (uint32_t near : {x > 0 ? (&pixel)[-1] : 0, x + 1 < w ? (&pixel)[1] : 0, y > 0 ? (&pixel)[-w] : 0, y + 1 < h ? (&pixel)[w] : 0}) {
        if (near >> 24) pixel = near & 0x00FFFFFF;
      }
    }
  }
  return plain;
}

}  // namespace

GpuPainter::GpuPainter(SDL_Renderer* renderer) : renderer_(renderer) {}

GpuPainter::~GpuPainter() {
  batches_.clear();  // may destroy textures, which then call forget()
  forgetAll();
}

void GpuPainter::beginFrame() {
  Painter::beginFrame();
  batches_.clear();
  vertices_.clear();
  indices_.clear();
}

void GpuPainter::paint(const Piece& piece) {
  // Only the latest batch is compared, because joining an earlier one would change what covers
  // what. Textures A, B, A therefore make three batches.
  if (batches_.empty() || batches_.back().texture != piece.texture || batches_.back().grey != piece.grey ||
      batches_.back().clip != clipped()) {
    ++drawCalls_;
    batches_.push_back({piece.texture, piece.grey, clipped(), vertices_.size(), indices_.size()});
  }
  // The graphics card mixes neighbouring pixels. Reading half a pixel inside the part keeps out the pixels beside it.
  const Rect& source = piece.source;
  bool isUnscaled = piece.transform.upright() && std::abs(piece.transform.a) == 1 && std::abs(piece.transform.d) == 1;
  // The factor pulls the corners towards the centre: a part 10 pixels wide gets 0.9, so its edges
  // move from 5 to 4.5 pixels off the centre. A width of 1 gives 0, which reads the middle of that
  // pixel.
  float insetX = isUnscaled ? 1 : (source.w - 1) / source.w, insetY = isUnscaled ? 1 : (source.h - 1) / source.h;
  // Indices count from the first vertex of the batch, because submit() passes a pointer to that
  // vertex.
  int first = static_cast<int>(vertices_.size() - batches_.back().vertices);
  for (int i = 0; i < piece.outline.count; ++i) {
    Point from = piece.outline.corners[i];
    Point to = piece.transform(from);
    SDL_FPoint texturePoint{0, 0};
    if (piece.texture) {
      Point centre = source.centre();
      Point inside{(centre.x + (from.x - centre.x) * insetX) / piece.texture->w,
                   (centre.y + (from.y - centre.y) * insetY) / piece.texture->h};
      texturePoint = {std::clamp(inside.x, 0.f, 1.f),
                      std::clamp(inside.y, 0.f, 1.f)};  // SDL refuses the whole batch for a value outside 0..1
    }
    vertices_.push_back({{to.x, to.y}, {piece.tint.r, piece.tint.g, piece.tint.b, piece.tint.a}, texturePoint});
    // Splits the outline into a fan around its first corner, which suits convex outlines: four
    // corners give 0, 1, 2 and 0, 2, 3.
    if (i >= 2) indices_.insert(indices_.end(), {first, first + i - 1, first + i});
  }
}

void GpuPainter::submit() {
  SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 255);
  SDL_RenderSetClipRect(renderer_, nullptr);
  SDL_RenderClear(renderer_);
  SDL_SetRenderDrawBlendMode(renderer_, SDL_BLENDMODE_BLEND);
  for (size_t i = 0; i < batches_.size(); ++i) {
    const Batch& batch = batches_[i];
    bool last = i + 1 == batches_.size();
    // A batch ends where the next one begins. With starts at 0 and 8 and 12 vertices in all, the
    // batches have 8 and 4.
    size_t vertices = (last ? vertices_.size() : batches_[i + 1].vertices) - batch.vertices;
    size_t indices = (last ? indices_.size() : batches_[i + 1].indices) - batch.indices;
    SDL_Rect clip{batch.clip.left, batch.clip.top, batch.clip.right - batch.clip.left, batch.clip.bottom - batch.clip.top};
    SDL_RenderSetClipRect(renderer_, &clip);
    SDL_Texture* texture = batch.texture ? upload(*batch.texture, batch.grey) : nullptr;
    // A batch whose texture could not be created is left out; without this check it would appear
    // as a plain coloured shape.
    if (texture || !batch.texture) {
      SDL_RenderGeometry(renderer_, texture, vertices_.data() + batch.vertices, static_cast<int>(vertices), indices_.data() + batch.indices,
                         static_cast<int>(indices));
    }
  }
  SDL_RenderSetClipRect(renderer_, nullptr);
}

SDL_Texture* GpuPainter::upload(const Texture& texture, bool grey) {
  // A reference into the map, so the assignment below also stores the texture. After a failure it
  // stays null, and the next submit() tries again.
  SDL_Texture*& uploaded = grey ? uploaded_[texture.id].grey : uploaded_[texture.id].coloured;
  if (uploaded) return uploaded;
  uploaded = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, texture.w, texture.h);
  if (!uploaded) {
    logOnce("texture", std::string("the graphics card refuses a picture: ") + SDL_GetError());
    return nullptr;
  }
  SDL_UpdateTexture(uploaded, nullptr, separated(texture, grey).data(), texture.w * 4);
  SDL_SetTextureBlendMode(uploaded, SDL_BLENDMODE_BLEND);
  SDL_SetTextureScaleMode(uploaded, SDL_ScaleModeLinear);
  texture.dropPixels();
  return uploaded;
}

void GpuPainter::forget(const Texture& texture) {
  auto* uploaded = findIn(uploaded_, texture.id);
  if (!uploaded) return;
  SDL_DestroyTexture(uploaded->coloured);
  SDL_DestroyTexture(uploaded->grey);
  uploaded_.erase(texture.id);
}

void GpuPainter::forgetAll() {
  for (auto& [id, uploaded] : uploaded_) {
    SDL_DestroyTexture(uploaded.coloured);
    SDL_DestroyTexture(uploaded.grey);
  }
  uploaded_.clear();
}
