#pragma once
// Draws with SDL's renderer: triangles, those of one texture joined into one call.
#include <cstdint>
#include <functional>
#include <unordered_map>

#include "engine/draw/painter.h"
#include "engine/draw/texture.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Vertex;

class GpuPainter : public Painter, public TextureKeeper {
 public:
  explicit GpuPainter(SDL_Renderer* renderer);  // which stays the caller's
  ~GpuPainter() override;
  void start() override;
  void submit();     // hands the frame to the card; again, if asked again
  void forgetAll();  // a lost device: textures are made again when they are drawn
  void forget(const Texture& texture) override;

 protected:
  void paint(const Piece& piece) override;

 private:
  struct Batch {
    Ref<const Texture> texture;  // none = plain colour
    bool grey;
    PixelRect clip;
    size_t vertices, indices;  // where its own begin; SDL looks at all that it is given
  };
  struct Copies {
    SDL_Texture* coloured = nullptr;
    SDL_Texture* grey = nullptr;
  };
  SDL_Texture* upload(const Texture& texture, bool grey);
  SDL_Renderer* renderer_;
  std::unordered_map<uint32_t, Copies> copies_;
  std::vector<SDL_Vertex> vertices_;
  std::vector<int> indices_;
  std::vector<Batch> batches_;
};
