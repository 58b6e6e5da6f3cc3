#pragma once
// Draws triangles with SDL's renderer. Successive triangles of the same texture share one draw call.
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
  explicit GpuPainter(SDL_Renderer* renderer);  // the renderer still belongs to the caller
  ~GpuPainter() override;
  void beginFrame() override;
  void submit();     // sends the frame to the graphics card; may be called again for the same frame
  void forgetAll();  // for a lost device: textures are created again when they are drawn
  void forget(const Texture& texture) override;

 protected:
  void paint(const Piece& piece) override;

 private:
  struct Batch {
    Ref<const Texture> texture;  // nullptr = plain colour
    bool grey;
    PixelRect clip;
    size_t vertices, indices;  // where this batch begins; SDL checks all that it gets, so each call passes only one batch
  };
  struct UploadedTextures {
    SDL_Texture* coloured = nullptr;
    SDL_Texture* grey = nullptr;
  };
  SDL_Texture* upload(const Texture& texture, bool grey);
  SDL_Renderer* renderer_;
  std::unordered_map<uint32_t, UploadedTextures> uploaded_;
  std::vector<SDL_Vertex> vertices_;
  std::vector<int> indices_;
  std::vector<Batch> batches_;
};
