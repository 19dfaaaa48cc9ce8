/*
 * Turns a tree of objects into as few GL draw calls as it can. drawObject() pushes a state, opens
 * the mask and lets the object render itself; its meshes come back through drawMesh(), which moves
 * them into the target's space on the CPU and gathers them in one batch. The batch goes out when
 * texture, style or blend mode changes, when its 16-bit indices run out, or before target, mask or
 * view changes, since it is drawn with what holds at that moment. Targets nest: each has its own
 * view port, masks and first state, and its end brings back the one below.
 */
#include "platform/quorral/rendering/Painter.h"

#include <GLES3/gl3.h>

#include <cstring>
#include <optional>

#include "platform/quorral/display/Quad.h"
#include "platform/quorral/filters/FragmentFilter.h"
#include "platform/quorral/rendering/Program.h"
#include "platform/quorral/rendering/StreamBuffer.h"
#include "platform/quorral/textures/GpuTexture.h"
#include "platform/quorral/textures/Texture.h"

namespace quorral {

struct BlendFactors {
  std::string_view name;
  GLenum source, destination;
};

namespace {

// The third coordinate goes out as w, so the GPU divides by it and also spreads uv and tint
// correctly over a plane seen aslant. Without perspective it is 1.
constexpr const char* VERTEX_SOURCE = R"(#version 300 es
uniform mat3 view;  // from the vertices to the clip space, whose third coordinate is the depth
in vec2 position;
in vec2 texCoords;
in vec4 color;
out vec2 uv;
out vec4 tint;
void main() {
  vec3 place = view * vec3(position, 1.0);
  gl_Position = vec4(place.xy, 0.0, place.z);
  uv = texCoords;
  tint = color;
})";

/// For meshes without a style, which are nearly all. A program that may discard is slower even
/// where it never does.
constexpr const char* PLAIN_SOURCE = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
in vec2 uv;
in vec4 tint;
out vec4 result;
void main() {
  result = texture(picture, uv) * tint;
})";

// The threshold looks at the texel before the tint, so fading an object doesn't eat holes into it.
// The colour offsets are multiplied by the final alpha to stay premultiplied; the offset of the
// alpha itself is added as it is.
constexpr const char* STYLED_SOURCE = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
uniform float alphaThreshold;
uniform bool swapRedBlue;
uniform vec4 offset;
in vec2 uv;
in vec4 tint;
out vec4 result;
void main() {
  vec4 texel = texture(picture, uv);
  if (texel.a < alphaThreshold) discard;
  vec4 mixed = (swapRedBlue ? texel.bgra : texel) * tint;
  result = mixed + offset * vec4(mixed.aaa, 1.0);
})";

/// A blur along one line, then a change of the colours as they are without their alpha.
constexpr const char* FILTER_SOURCE = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform vec2 stride;    // from one sample to the next
uniform int samples;    // on each side
uniform float falloff;
uniform mat4 colors;
uniform vec4 constant;
in vec2 uv;
in vec4 tint;
out vec4 result;
void main() {
  vec4 sum = texture(picture, uv);
  float total = 1.0;
  for (int i = 1; i <= samples; ++i) {
    float weight = exp(-float(i * i) * falloff);
    vec2 away = stride * float(i);
    sum += weight * (texture(picture, uv + away) + texture(picture, uv - away));
    total += 2.0 * weight;
  }
  sum /= total;
  vec3 plain = sum.a > 0.0 ? sum.rgb / sum.a : vec3(0.0);
  vec4 changed = clamp(colors * vec4(plain, sum.a) + constant, 0.0, 1.0);
  result = vec4(changed.rgb * changed.a, changed.a) * tint;
})";

/// For premultiplied colours. The first is the one that a state begins with.
constexpr BlendFactors BLEND_MODES[] = {
    {"normal", GL_ONE, GL_ONE_MINUS_SRC_ALPHA},
    {"none", GL_ONE, GL_ZERO},
    {"add", GL_ONE, GL_ONE},
    {"multiply", GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA},
    {"screen", GL_ONE, GL_ONE_MINUS_SRC_COLOR},
    {"erase", GL_ZERO, GL_ONE_MINUS_SRC_ALPHA},
    {"mask", GL_ZERO, GL_SRC_ALPHA},
    {"below", GL_ONE_MINUS_DST_ALPHA, GL_DST_ALPHA},
};

// The result points into the constant table, so it stays valid and equal modes have equal
// pointers, which enterBatch() relies on. "auto" isn't in the table: pushState() deals with it
// first.
const BlendFactors* blendFactors(const std::string& mode) {
  for (const BlendFactors& factors : BLEND_MODES) {
    if (mode == factors.name) return &factors;
  }
  throw std::invalid_argument("no blend mode \"" + mode + "\"");
}

/// All four bytes of a colour times alpha (0 to 255).
uint32_t faded(uint32_t color, uint32_t alpha) {
  // Two bytes at once, each with 16 bits of room; 255 * 255 plus the rounding still fits. The
  // shifts divide by 255 and round: 255 * 128 = 32640, plus 128 is 32768, plus its upper byte 128
  // is 32896, and that shifted by 8 gives 128.
  const auto times = [alpha](uint32_t pair) {
    const uint32_t product = pair * alpha + 0x00800080;
    return (product + ((product >> 8) & 0x00FF00FF)) >> 8 & 0x00FF00FF;
  };
  return times(color & 0x00FF00FF) | times(color >> 8 & 0x00FF00FF) << 8;
}

/// What the styled program is told of a style. All zero, it would change nothing.
struct StyleValues {
  float alphaThreshold = 0;
  std::array<float, 4> offset = {};
  bool swapRedBlue = false;
  friend bool operator==(const StyleValues&, const StyleValues&) = default;
};

/// Pixels of a target from its lower left corner, as GL counts them.
struct Scissor {
  // Right and top are the first column and row outside, so right - left is the width.
  int32_t left, bottom, right, top;
};

/// As much of the wanted margin as GL allows around a view port.
int32_t marginAround(int32_t width, int32_t height) {
  // What GL leaves is shared between two sides: with a limit of 4096 each way, a view port of 4000
  // x 1000 gets min(96, 3096) / 2 = 48.
  constexpr int32_t WANTED = 256;
  GLint most[2] = {};
  glGetIntegerv(GL_MAX_VIEWPORT_DIMS, most);
  return std::clamp(std::min(most[0] - width, most[1] - height) / 2, 0, WANTED);
}

/// The mask's space seen from its maskee: a mask may also stand elsewhere in the tree.
Matrix placeOf(const DisplayObject& mask, const DisplayObject& maskee) {
  // A mask without a parent is placed in the maskee's own space by its own matrix alone.
  return mask.parent() ? mask.getTransformationMatrix(&maskee) : mask.transformationMatrix();
}

}  // namespace

Painter::State::State() : blend(BLEND_MODES) {}

uint32_t vertexColor(uint32_t rgb, double alpha) {
  // Swaps red and blue, as red must be the lowest byte: 0xFF8000 becomes 0xFF0080FF.
  const uint32_t color = 0xFF000000 | (rgb & 0xFF) << 16 | (rgb & 0xFF00) | (rgb >> 16 & 0xFF);
  // Rounded to a byte, so 0.5 becomes 128. faded() then multiplies the full alpha byte along with
  // the colours, which makes the result premultiplied.
  const long opacity = std::lround(std::clamp(alpha, 0.0, 1.0) * 255);
  return opacity == 255 ? color : faded(color, static_cast<uint32_t>(opacity));
}

struct Painter::Impl {
  /// Where drawing goes, and what of it masks leave open.
  struct Target {
    // 0 is the window itself.
    uint32_t framebuffer = 0;
    int32_t x = 0, y = 0;                   ///< of the view port, from the lower left corner
    int32_t viewWidth = 0, viewHeight = 0;  ///< of the view port, in pixels
    /// GL's view port is larger by this many pixels on every side, and the scissor cuts them off:
    /// what crosses the edge is then drawn as it is, and not clipped into new triangles first.
    int32_t margin = 0;
    // Ignores the margin, which submit() allows for; scissorOf() and pixelScale() count on that.
    Matrix clip;       ///< from points to the clip space
    Perspective view;  ///< from what is drawn to points, beside the matrix of the state
    // How many stencil masks are open. A pixel is open when its stencil value equals this number.
    int32_t maskDepth = 0;
    int32_t maskChange = 0;  ///< 1 or -1 while a mask is drawn into the stencil
    Scissor scissor = {};
    // Heights of the state and mask stacks before this target, to which end() cuts them back.
    size_t firstState = 0, firstMask = 0;
    std::shared_ptr<GpuTexture> texture;
  };

  // Entries above top are left over and get overwritten, so that pushing seldom allocates.
  std::vector<State> states = std::vector<State>(32);
  size_t top = 0;
  std::vector<Target> targets;
  /// For each open mask what was open before it, when it is a rectangle that needs no stencil.
  std::vector<std::optional<Scissor>> masks;

  // The batch: what was drawn since the last draw call, all with these.
  // The lists never shrink, so that a mesh is written without a look at what was there.
  std::vector<Vertex> vertices;
  std::vector<uint16_t> indices;
  // The part of the lists that is in use; their own sizes say only how much room there is.
  size_t numVertices = 0, numIndices = 0;
  std::shared_ptr<GpuTexture> texture;
  StyleValues style;
  const BlendFactors* blend = BLEND_MODES;

  Program plainProgram{VERTEX_SOURCE, PLAIN_SOURCE};
  Program styledProgram{VERTEX_SOURCE, STYLED_SOURCE};
  Program filterProgram{VERTEX_SOURCE, FILTER_SOURCE};
  // One opaque white pixel for meshes without a texture: times the tint it gives the tint, so they
  // need no program of their own.
  const std::shared_ptr<GpuTexture> white =
      std::make_shared<GpuTexture>(std::make_shared<runtime::Bitmap>(1, 1, false, 0xFFFFFFFF));
  StreamBuffer vertexBuffer{GL_ARRAY_BUFFER}, indexBuffer{GL_ELEMENT_ARRAY_BUFFER};
  int32_t drawCount = 0;

  State& state() { return states[top]; }
  State& push() {
    // Growing may move the states, so a reference taken before a push must not be used after it.
    if (++top == states.size()) states.emplace_back();
    return states[top];
  }

  void apply(const Target& target) {
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glViewport(target.x - target.margin, target.y - target.margin,
               target.viewWidth + 2 * target.margin, target.viewHeight + 2 * target.margin);
    applyMasks(target);
  }

  // Must be called again after each change of scissor, maskDepth or maskChange, and with an empty
  // batch, as GL applies the new settings to all that is still to be drawn.
  void applyMasks(const Target& target) {
    const Scissor& open = target.scissor;
    glEnable(GL_SCISSOR_TEST);
    // Masks that don't overlap leave right below left. GL refuses negative sizes and would keep
    // the old scissor, so they become 0 and nothing is drawn.
    glScissor(open.left, open.bottom, std::max(open.right - open.left, 0),
              std::max(open.top - open.bottom, 0));
    // While a mask is drawn, only the stencil is written.
    const GLboolean visible = target.maskChange == 0;
    glColorMask(visible, visible, visible, visible);
    (target.maskDepth > 0 || !visible ? glEnable : glDisable)(GL_STENCIL_TEST);
    // Only pixels at the current depth pass, so a mask reaches no further than the masks around
    // it. A pixel that the mask covers twice is counted once: the first triangle takes it from 0
    // to 1, and the second no longer finds 0 there.
    glStencilFunc(GL_EQUAL, target.maskDepth, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, visible ? GL_KEEP : (target.maskChange > 0 ? GL_INCR : GL_DECR));
  }

  bool isDrawingMask() const { return targets.back().maskChange != 0; }

  void clear(uint32_t color, double alpha) {
    const auto channel = [&](int shift) {
      return static_cast<float>((color >> shift & 0xFF) / 255.0 * alpha);
    };
    // glClear heeds the scissor and the colour mask, so both are opened first. The caller has to
    // apply() the target afterwards to get them back.
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    // The colour is multiplied by alpha, as premultiplied blending expects.
    glClearColor(channel(16), channel(8), channel(0), static_cast<float>(alpha));
    glClearStencil(0);
    // Nothing uses the depth, but it may share its words with the stencil, and keeping it is work.
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
  }

  // Sets up the target but leaves GL alone; callers bind, clear and apply it.
  void begin(Target target, const Rectangle& area, bool upwards) {
    // The area goes to 0 to 2 and then to -1 to 1: for an area from 100 to 300, x = 200 becomes
    // 100, then 1, then 0, the middle.
    target.clip.translate(-area.x, -area.y).scale(2 / area.width, 2 / area.height);
    target.clip.translate(-1, -1);
    // Textures are kept with their first row at the lower end of the clip space.
    if (!upwards) target.clip.scale(1, -1);
    target.margin = marginAround(target.viewWidth, target.viewHeight);
    target.scissor = {target.x, target.y, target.x + target.viewWidth,
                      target.y + target.viewHeight};
    // Noted before the push below, so that end() removes the target's own state too.
    target.firstState = top;
    target.firstMask = masks.size();
    targets.push_back(std::move(target));
    push() = State();
  }

  void end() {
    // Has to come first, since submit() reads the view and margin of the last target.
    finishBatch();
    // An exception may have left more than the target's own state.
    top = targets.back().firstState;
    masks.resize(targets.back().firstMask);
    targets.pop_back();
    if (!targets.empty()) return apply(targets.back());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    // The outermost target is closed: the batch gives up its share in the last texture, so it
    // doesn't keep that alive between frames.
    texture = nullptr;
  }

  /// Makes the batch one of this texture, style and blend mode.
  void enterBatch(const std::shared_ptr<GpuTexture>& wanted, const MeshStyle* wantedStyle) {
    // Copied out of the style, so that different style objects with equal values share a batch,
    // and a style changed later doesn't alter meshes already in it.
    StyleValues values;
    if (wantedStyle) {
      // White pixels have full alpha, so a threshold up to 1 discards none of them. Without it
      // such a mesh may stay with the plain program.
      values = {wanted == white ? 0 : wantedStyle->alphaThreshold,
                std::to_array(wantedStyle->offset), wantedStyle->swapRedBlue};
    }
    // Blend modes are compared by address, which is enough as they all come from one table.
    if (texture == wanted && state().blend == blend && style == values) return;
    finishBatch();
    texture = wanted;
    style = values;
    blend = state().blend;
  }

  void finishBatch() {
    // An empty batch costs nothing, so callers needn't ask before they change GL's settings.
    if (numIndices == 0) return;
    if (style == StyleValues()) {
      plainProgram.use();
      return submit(plainProgram);
    }
    styledProgram.use();
    glUniform1f(styledProgram.uniform("alphaThreshold"), style.alphaThreshold);
    glUniform4fv(styledProgram.uniform("offset"), 1, style.offset.data());
    glUniform1i(styledProgram.uniform("swapRedBlue"), style.swapRedBlue);
    submit(styledProgram);
  }

  /// Draws the batch with the program in use.
  void submit(Program& program) {
    // A texture that the GPU refused stays invisible.
    const uint32_t name = texture->name();
    // The batch is still emptied, or its vertices would turn up in the next one with another
    // texture.
    if (!name) return dropBatch();
    glBindTexture(GL_TEXTURE_2D, name);
    glEnable(GL_BLEND);
    glBlendFunc(blend->source, blend->destination);
    const Target& target = targets.back();
    // Shrinks the picture by as much as the margin widened GL's view port. For 800 pixels and a
    // margin of 256 the share is 800 / 1312, about 0.61, so the edge at 1 lands 400 pixels from
    // the centre, where it belongs.
    const auto share = [&](double size) { return size / (size + 2 * target.margin); };
    // The perspective comes first, then the clip space, then the share. The clip matrix is copied
    // because scale() changes it in place.
    const Perspective view = target.view.then(
        Matrix(target.clip).scale(share(target.viewWidth), share(target.viewHeight)));
    float columns[9];
    // GL wants the matrix column by column: entry 5 is row 2 of column 1.
    for (int32_t i = 0; i < 9; ++i) columns[i] = static_cast<float>(view.rows[i % 3][i / 3]);
    glUniformMatrix3fv(program.uniform("view"), 1, GL_FALSE, columns);

    // The write yields the byte offset of this batch in the buffer, from which the attributes
    // count.
    const size_t firstVertex = vertexBuffer.write(vertices.data(), numVertices * sizeof(Vertex));
    const auto point = [&](Attribute attribute, int32_t size, GLenum type, size_t offset) {
      glEnableVertexAttribArray(attribute);
      // Only the colour bytes are normalised, so 255 reaches the shader as 1; positions and
      // texture coordinates pass unchanged.
      glVertexAttribPointer(attribute, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                            reinterpret_cast<const void*>(firstVertex + offset));
    };
    point(POSITION, 2, GL_FLOAT, offsetof(Vertex, x));
    point(TEX_COORDS, 2, GL_FLOAT, offsetof(Vertex, u));
    point(COLOR, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    const size_t firstIndex = indexBuffer.write(indices.data(), numIndices * sizeof(uint16_t));
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(numIndices), GL_UNSIGNED_SHORT,
                   reinterpret_cast<const void*>(firstIndex));
    ++drawCount;
    dropBatch();
  }

  void dropBatch() { numVertices = numIndices = 0; }

  template <class T>
  static T* grow(std::vector<T>& list, size_t& count, size_t more) {
    // Makes room for more entries and returns the first of them, which the caller must fill. The
    // list at least doubles when it is full, and the pointer holds only until it grows again.
    const size_t first = count;
    count += more;
    if (count > list.size()) list.resize(std::max(count, 2 * list.size()));
    return &list[first];
  }

  /// The open pixels whose centres lie in a rectangular mask; nothing for any other mask.
  std::optional<Scissor> scissorOf(const DisplayObject& mask) {
    const Matrix& matrix = state().matrix;
    const Target& target = targets.back();
    // The exact type is asked for, since a class derived from Quad may draw something other than
    // its rectangle. A turned or skewed mask has no upright edges for a scissor to follow.
    if (typeid(mask) != typeid(Quad) || matrix.b != 0 || matrix.c != 0 || !target.view.isFlat())
      return std::nullopt;
    const Rectangle area = matrix.transform(mask.getBounds(&mask));
    const auto pixel = [](double clip, int32_t start, int32_t size) {
      const double place = start + (clip + 1) / 2 * size;
      // The first pixel whose centre lies at or after the place. From 10.4 to 12.6 this gives 10
      // and 13, so pixels 10, 11 and 12 are open. Neighbouring rectangles thus never share a
      // pixel. The clamp keeps the cast within 32 bits.
      return static_cast<int32_t>(std::ceil(std::clamp(place, -1e6, 1e6) - 0.5));
    };
    const auto column = [&](double x) {
      return pixel(target.clip.transform(x, 0).x, target.x, target.viewWidth);
    };
    const auto row = [&](double y) {
      return pixel(target.clip.transform(0, y).y, target.y, target.viewHeight);
    };
    // In the window the top edge has the larger row, in a texture the smaller one, so the two are
    // sorted below.
    const int32_t first = row(area.top()), last = row(area.bottom());
    const Scissor& open = target.scissor;
    // Cut with what is open already, so an inner mask can only narrow the outer one.
    return Scissor{
        std::max(column(area.left()), open.left), std::max(std::min(first, last), open.bottom),
        std::min(column(area.right()), open.right), std::min(std::max(first, last), open.top)};
  }
};

Painter::Painter() : impl_(std::make_unique<Impl>()) {}
Painter::~Painter() = default;

void Painter::restore() {
  impl_->plainProgram.forget();
  impl_->styledProgram.forget();
  impl_->filterProgram.forget();
  impl_->vertexBuffer.forget();
  impl_->indexBuffer.forget();
}

const Painter::State& Painter::state() const {
  return impl_->state();
}

void Painter::pushState(const Matrix& transformation, double alpha, const std::string& blendMode) {
  State& next = impl_->push();
  // Looked up after the push, which may have moved the states.
  const State& last = impl_->states[impl_->top - 1];
  // The object's own matrix works first, then those of its ancestors.
  next.matrix = transformation.then(last.matrix);
  next.alpha = alpha * last.alpha;
  const bool inherits = blendMode.size() == 4 && std::memcmp(blendMode.data(), "auto", 4) == 0;
  // An unknown mode throws with the state already pushed; end() or beginFrame() then resets the
  // stack.
  next.blend = inherits ? last.blend : blendFactors(blendMode);
}

void Painter::popState() {
  --impl_->top;
}

void Painter::drawObject(DisplayObject& object) {
  pushState(object.transformationMatrix(), object.alpha(), object.blendMode());
  // Held until the end, so that endMask() gets the same object even if rendering gives this one
  // another mask.
  const Ptr<DisplayObject> mask = object.mask();
  // Comes after pushState(), because the mask's place is reckoned from the maskee's space.
  if (mask) beginMask(*mask, object);
  // Filters are passed over while a mask is drawn: the object goes straight into the stencil.
  if (const Ptr<FragmentFilter> filter = object.filter(); filter && !impl_->isDrawingMask()) {
    filter->render(object, *this);
  } else {
    object.render(*this);
  }
  if (mask) endMask(*mask, object);
  popState();
}

void Painter::drawMesh(const MeshData& mesh, const Texture* texture, const MeshStyle* style) {
  drawMesh(mesh.vertices.data(), mesh.vertices.size(), mesh.indices.data(), mesh.indices.size(),
           texture, style);
}

void Painter::drawMesh(const Vertex* vertices, size_t numVertices, const uint16_t* indices,
                       size_t numIndices, const Texture* texture, const MeshStyle* style) {
  Impl& impl = *impl_;
  // A texture that isn't on the GPU draws nothing, whereas no texture at all means plain colour.
  if (numIndices == 0 || (texture && !texture->gpu())) return;
  impl.enterBatch(texture ? texture->gpu() : impl.white, style);
  // Indices have 16 bits and reach 65536 vertices. With 65000 in the batch, a mesh of 600 has it
  // drawn first and starts again at 0. This follows enterBatch(), which may have emptied the batch
  // already.
  if (impl.numVertices + numVertices > 0x10000) impl.finishBatch();
  addMesh(vertices, numVertices, indices, numIndices);
}

// Applies the matrix and alpha of the state here and not in the shader, so that objects in
// different places fit into one draw call. It doesn't look at texture, style or room: the caller
// must have prepared the batch.
void Painter::addMesh(const Vertex* vertices, size_t numVertices, const uint16_t* indices,
                      size_t numIndices) {
  Impl& impl = *impl_;
  // Read before grow() raises the count.
  const auto first = static_cast<uint32_t>(impl.numVertices);
  const State& state = impl.state();
  const auto a = static_cast<float>(state.matrix.a), b = static_cast<float>(state.matrix.b),
             c = static_cast<float>(state.matrix.c), d = static_cast<float>(state.matrix.d),
             tx = static_cast<float>(state.matrix.tx), ty = static_cast<float>(state.matrix.ty);
  const auto alpha = static_cast<uint32_t>(state.alpha * 255 + 0.5);
  Vertex* out = Impl::grow(impl.vertices, impl.numVertices, numVertices);
  for (size_t i = 0; i < numVertices; ++i) {
    const Vertex& in = vertices[i];
    out[i] = {a * in.x + c * in.y + tx, b * in.x + d * in.y + ty, in.u, in.v,
              alpha == 255 ? in.color : faded(in.color, alpha)};
  }
  uint16_t* outIndices = Impl::grow(impl.indices, impl.numIndices, numIndices);
  // Indices count from the mesh's own first vertex: after 100 vertices in the batch, 2 becomes
  // 102.
  for (size_t i = 0; i < numIndices; ++i) outIndices[i] = static_cast<uint16_t>(first + indices[i]);
}

void Painter::drawFiltered(const Texture& picture, const Rectangle& area, const FilterPass& pass) {
  Impl& impl = *impl_;
  // The picture is drawn at once with its own program, so what came before has to go out first to
  // stay beneath it.
  impl.finishBatch();
  Program& program = impl.filterProgram;
  program.use();

  // Samples lie a pixel apart, or wider where the blur is too wide for that.
  constexpr int32_t MOST_SAMPLES = 32;
  // The blur in pixels of the picture: 2 points over an area 200 wide, with a texture of 400
  // pixels, are 4. A pass blurs along one line, so the wider axis sets the number of samples.
  const double pixels = std::max(pass.blurX * picture.gpu()->width / area.width,
                                 pass.blurY * picture.gpu()->height / area.height);
  const double reach = std::ceil(pixels * FilterPass::REACH);
  // A reach of 12 takes 12 samples one pixel apart; a reach of 80 takes 32 that lie 2.5 apart.
  const double step = std::max(reach / MOST_SAMPLES, 1.0);
  glUniform1i(program.uniform("samples"), static_cast<int32_t>(reach / step));
  // Makes the weights a Gauss curve whose standard deviation is the blur in pixels. Without a blur
  // there are no samples to weigh, and the 0 avoids dividing by zero.
  glUniform1f(program.uniform("falloff"),
              static_cast<float>(pixels > 0 ? step * step / (2 * pixels * pixels) : 0));
  // In texture coordinates, where the whole texture is 1 wide. An axis without a blur gets no
  // stride.
  glUniform2f(program.uniform("stride"),
              pass.blurX > 0 ? static_cast<float>(step / picture.gpu()->width) : 0,
              pass.blurY > 0 ? static_cast<float>(step / picture.gpu()->height) : 0);
  float matrix[16], constant[4];
  for (int32_t row = 0; row < 4; ++row) {
    // The colours come as four rows of five, GL takes columns of four. The fifth of each row is
    // added at the end and counts to 255, so 51 becomes 0.2 in the shader.
    for (int32_t column = 0; column < 4; ++column)
      matrix[column * 4 + row] = static_cast<float>(pass.colors[row * 5 + column]);
    constant[row] = static_cast<float>(pass.colors[row * 5 + 4] / 255);
  }
  glUniformMatrix4fv(program.uniform("colors"), 1, GL_FALSE, matrix);
  glUniform4fv(program.uniform("constant"), 1, constant);

  // Set directly, as submit() takes both from the batch and enterBatch() would choose among the
  // other programs' styles.
  impl.texture = picture.gpu();
  impl.blend = impl.state().blend;
  addQuad(picture, area);
  impl.submit(program);
}

void Painter::addQuad(const Texture& texture, const Rectangle& area) {
  Vertex vertices[4];
  for (int32_t corner = 0; corner < 4; ++corner) {
    // Bit 0 of the corner means right and bit 1 lower, so the corners lie 0 1 above 2 3. The
    // colour stays white and only the state's alpha tints the picture.
    const int32_t right = corner & 1, lower = corner >> 1;
    const Point uv = texture.toGpu(right, lower);
    vertices[corner] = {.x = static_cast<float>(area.x + right * area.width),
                        .y = static_cast<float>(area.y + lower * area.height),
                        .u = static_cast<float>(uv.x),
                        .v = static_cast<float>(uv.y)};
  }
  static constexpr uint16_t INDICES[] = {0, 1, 2, 1, 3, 2};
  addMesh(vertices, 4, INDICES, 6);
}

// Until leavePerspective(), what is drawn lies in the plane's own space. The caller must keep the
// returned view and hand it back there.
Perspective Painter::enterPerspective(const Perspective& view) {
  Impl& impl = *impl_;
  // The view is one uniform for the whole batch, so earlier meshes must go out under the old one.
  impl.finishBatch();
  Perspective& current = impl.targets.back().view;
  // A copy and not a reference, because the push may move the states.
  const State before = impl.state();
  State& inside = impl.push();
  inside = before;
  // The matrix so far moves into the view below; left here too, it would work twice.
  inside.matrix = {};
  return std::exchange(current, view.then(before.matrix).then(current));
}

void Painter::leavePerspective(const Perspective& before) {
  // Draws what lies in the plane while its view still holds.
  impl_->finishBatch();
  impl_->targets.back().view = before;
  popState();
}

double Painter::pixelScale() const {
  const Impl::Target& target = impl_->targets.back();
  const Matrix& matrix = state().matrix;
  // The root of the determinant is the mean scale of both axes, whatever the rotation. With a
  // scale of 3 and 400 points shown on 800 pixels, the result is 3 * (2 / 400) / 2 * 800 = 6. The
  // target's perspective doesn't count.
  const double size = std::sqrt(std::abs(matrix.a * matrix.d - matrix.b * matrix.c));
  return size * target.clip.a / 2 * target.viewWidth;
}

void Painter::finishBatch() {
  impl_->finishBatch();
}

// Expects an empty batch and the mask's state on top. It leaves GL set for writing the stencil, so
// the caller must call applyMasks() afterwards.
void Painter::drawIntoStencil(DisplayObject& mask, int32_t change) {
  Impl& impl = *impl_;
  impl.targets.back().maskChange = change;
  impl.applyMasks(impl.targets.back());
  // Not through drawObject(), which would push the mask's own matrix on top of the place the
  // caller has set.
  mask.render(*this);
  // The last triangles must go out while the stencil is still being written.
  impl.finishBatch();
  impl.targets.back().maskChange = 0;
  // Changes only now, since the test while drawing compares with the depth before it.
  impl.targets.back().maskDepth += change;
}

void Painter::beginMask(DisplayObject& mask, const DisplayObject& maskee) {
  Impl& impl = *impl_;
  // Masks within a mask are ignored. endMask() asks the same question, so the two stay paired.
  if (impl.isDrawingMask()) return;
  impl.finishBatch();
  // The mask's own alpha and blend mode have no say in what it leaves open.
  pushState(placeOf(mask, maskee), 1, "normal");
  Scissor& open = impl.targets.back().scissor;
  if (const auto scissor = impl.scissorOf(mask)) {
    // The old scissor is kept for endMask(); an empty entry instead tells it to undo the stencil.
    impl.masks.push_back(std::exchange(open, *scissor));
  } else {
    impl.masks.push_back(std::nullopt);
    drawIntoStencil(mask, 1);
  }
  popState();
  impl.applyMasks(impl.targets.back());
}

void Painter::endMask(DisplayObject& mask, const DisplayObject& maskee) {
  Impl& impl = *impl_;
  if (impl.isDrawingMask()) return;
  // The maskee's last meshes must go out while the mask still holds.
  impl.finishBatch();
  if (const auto& before = impl.masks.back()) {
    impl.targets.back().scissor = *before;
  } else {
    pushState(placeOf(mask, maskee), 1, "normal");
    // Draws the mask a second time, counting the same pixels down again. It must therefore have
    // the same shape and place as in beginMask().
    drawIntoStencil(mask, -1);
    popState();
  }
  // Only now, as before refers to this entry.
  impl.masks.pop_back();
  impl.applyMasks(impl.targets.back());
}

void Painter::beginTarget(Texture& texture, const Rectangle& area, bool clear) {
  Impl& impl = *impl_;
  // What is in the batch belongs to the target so far.
  impl.finishBatch();
  Impl::Target target;
  target.texture = texture.gpu();
  // Thrown before anything is pushed, so no endTarget() is due after it.
  if (!target.texture || !target.texture->framebuffer())
    throw std::runtime_error("this texture can't be drawn into");
  target.framebuffer = target.texture->framebuffer();
  target.viewWidth = target.texture->width;
  target.viewHeight = target.texture->height;
  // The last pixels may reach beyond the texture's size in points.
  const Point covered = texture.toGpu(1, 1);
  // If the picture fills 0.8 of the texture's width, an area 100 wide is taken as 125, because the
  // view port spans the whole texture.
  impl.begin(std::move(target), {area.x, area.y, area.width / covered.x, area.height / covered.y},
             true);
  // Bound before clearing, as glClear works on the bound framebuffer. apply() comes last because
  // clearing opens the scissor.
  glBindFramebuffer(GL_FRAMEBUFFER, impl.targets.back().framebuffer);
  if (clear) impl.clear(0, 0);
  impl.apply(impl.targets.back());
}

void Painter::endTarget() {
  impl_->end();
}

void Painter::beginFrame(const Rectangle& viewPort, const Rectangle& stageArea,
                         int32_t windowHeight, uint32_t color) {
  Impl& impl = *impl_;
  // A frame that an exception ended leaves its state behind.
  impl.dropBatch();
  impl.targets.clear();
  impl.masks.clear();
  impl.top = 0;
  impl.drawCount = 0;
  impl.vertexBuffer.nextFrame();
  impl.indexBuffer.nextFrame();
  Impl::Target target;
  target.x = static_cast<int32_t>(viewPort.x);
  target.viewWidth = static_cast<int32_t>(viewPort.width);
  target.viewHeight = static_cast<int32_t>(viewPort.height);
  // GL counts from below: in a window 1000 high, a view port at 100 with a height of 600 starts at
  // 300.
  target.y = windowHeight - static_cast<int32_t>(viewPort.y) - target.viewHeight;
  impl.begin(std::move(target), stageArea, false);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  // Clearing disregards the view port, so the borders around the stage get the colour too.
  impl.clear(color, 1);
  impl.apply(impl.targets.back());
}

void Painter::endFrame() {
  impl_->end();
}

int32_t Painter::drawCount() const {
  return impl_->drawCount;
}

Ptr<runtime::Bitmap> Painter::readPixels(int32_t width, int32_t height) {
  // Reads from the bound framebuffer, so what is still in the batch has to be drawn first.
  impl_->finishBatch();
  auto bitmap = std::make_shared<runtime::Bitmap>(width, height);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, bitmap->data());
  // A texture's first row is at the lower end already and needs no turning.
  if (!impl_->targets.empty() && impl_->targets.back().framebuffer != 0) return bitmap;
  // The window's rows come from the bottom.
  const size_t row = static_cast<size_t>(width) * 4;
  // Swaps rows from the outside in; with an odd height the middle one stays.
  for (int32_t top = 0, bottom = height - 1; top < bottom; ++top, --bottom) {
    std::swap_ranges(bitmap->data() + top * row, bitmap->data() + (top + 1) * row,
                     bitmap->data() + bottom * row);
  }
  return bitmap;
}

}  // namespace quorral
