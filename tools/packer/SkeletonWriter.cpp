/*
 * Turns an artist's document of a skeleton into its binary form and lists the drawings it needs.
 * The document has y down and the file has y up, so y, angles and shears change sign on the way.
 * FileWriter goes through the sections in the file's fixed order and keeps the names met so far,
 * because later sections refer to earlier ones by index. It also keeps the bones' setup frames,
 * from which it works out weights, path lengths and deform offsets. The first fault throws, so no
 * partial file is returned.
 */
#include "SkeletonWriter.h"

#include <array>

#include "SkeletonDescription.h"
#include "platform/runtime/ByteStream.h"
#include "platform/skeleton/Attachment.h"
#include "platform/skeleton/BoneFrame.h"
#include "platform/skeleton/SkeletonBinary.h"

namespace skeleton {

using runtime::DataError;
using runtime::Value;

namespace {

struct Point {
  float x, y;  ///< y up
};

// Takes a flat list and turns y over: [10, 20, 30, 5] becomes (10, -20) and (30, -5). A null part
// gives no points. The offsets in deform keys come through here too.
std::vector<Point> toPoints(const SkeletonDescription& part) {
  const std::vector<float> numbers = part.numbers();
  if (numbers.size() % 2) part.fail("a point lacks its y");
  std::vector<Point> points;
  for (size_t i = 0; i < numbers.size(); i += 2) points.push_back({numbers[i], -numbers[i + 1]});
  return points;
}

/// Handle, knot and handle for each point, so that the line runs smoothly through them all.
std::vector<Point> smoothLine(const std::vector<Point>& knots, bool closed) {
  const size_t count = knots.size();
  // Past the end of an open line the neighbour is the inner one mirrored at the end knot, so the
  // curve leaves the end straight towards the inner knot. That takes two knots at least, which
  // writePath checks. A closed line goes round through the modulo.
  const auto neighbour = [&](size_t i, size_t next, size_t opposite, bool end) -> Point {
    if (!end || closed) return knots[next % count];
    return {2 * knots[i].x - knots[opposite].x, 2 * knots[i].y - knots[opposite].y};
  };
  std::vector<Point> line;
  for (size_t i = 0; i < count; ++i) {
    const Point before = neighbour(i, i + count - 1, i + 1, i == 0);
    const Point after = neighbour(i, i + 1, i - 1, i == count - 1);
    // With a sixth of the way between the neighbours, the Bezier pieces meet at a knot with the
    // same direction and speed. For an open line (0, 0), (30, 0) the first knot has neighbours at
    // x -30 and 30, so its handles lie at x -10 and 10.
    const Point reach = {(after.x - before.x) / 6, (after.y - before.y) / 6};
    line.push_back({knots[i].x - reach.x, knots[i].y - reach.y});
    line.push_back(knots[i]);
    line.push_back({knots[i].x + reach.x, knots[i].y + reach.y});
  }
  return line;
}

class DataOutput : public runtime::ByteWriter {
 public:
  // Seven bits a byte, the lowest first, with the top bit set while more follow: 300 is written as
  // AC 02. A negative number goes through as unsigned and takes five bytes, -1 being FF FF FF FF
  // 0F.
  void varint(int32_t value) {
    auto rest = static_cast<uint32_t>(value);
    for (; rest > 0x7F; rest >>= 7) u8((rest & 0x7F) | 0x80);
    u8(rest);
  }
  void count(size_t value) { varint(static_cast<int32_t>(value)); }
  void noText() { u8(0); }
  void string(const std::string& value) {
    // The length is stored one too high, so that 0 is left for noText(): an empty string is
    // written as 1, "hat" as 4 and its three bytes.
    count(value.size() + 1);
    chars(value);
  }
  void reals(std::initializer_list<float> values) {
    for (const float value : values) f32(value);
  }
  void color(const SkeletonDescription& part) {
    const std::string text = part.isNull() ? "ffffffff" : part.text();
    // Checked before std::stoul, which would stop at a bad digit or throw an error without the
    // place. Six digits are opaque: ff8000 becomes ff8000ff. A missing colour is opaque white.
    const bool digits = text.find_first_not_of("0123456789abcdefABCDEF") == std::string::npos;
    if (!digits || (text.size() != 6 && text.size() != 8)) part.fail("write a colour as rrggbbaa");
    u32(static_cast<uint32_t>(std::stoul(text.size() == 6 ? text + "ff" : text, nullptr, 16)));
  }
};

// The index in these lists goes into the file as the code, and for `inherit` it is also cast to
// Inherit, so the order must stay.
const std::vector<std::string> INHERIT = {"normal", "onlyTranslation", "noRotationOrReflection",
                                          "noScale", "noScaleOrReflection"};
const std::vector<std::string> BLEND_MODES = {"normal", "additive", "multiply", "screen"};
const std::vector<std::string> POSITION_MODES = {"fixed", "percent"};
const std::vector<std::string> SPACING_MODES = {"length", "fixed", "percent"};
const std::vector<std::string> ROTATE_MODES = {"tangent", "chain", "chainScale"};

/// The default skin has what the slots bring along: by default one region named like the slot.
Value attachmentsOf(const SkeletonDescription& slot, const Value& description) {
  // An `attachments` entry that is null or empty leaves the slot without attachments; only a
  // missing one brings the region.
  if (slot.has("attachments")) return description["attachments"];
  return Value::Map{{slot["name"].text(), Value::Map{}}};
}

class FileWriter {
 public:
  // Keeps references to the document and to `sizeOf`, so both must outlive the writer.
  FileWriter(const Value& description, const std::function<Size(const std::string&)>& sizeOf)
      : source_(description), description_(description, "skeleton"), sizeOf_(sizeOf) {}

  // The order also serves the lookups: slots name bones, path constraints name slots, deforms need
  // the skins' bindings and event keys the collected names. Call it once on an object, since the
  // name lists are kept and a second run would find its names taken.
  runtime::Bytes write() {
    description_.only({"bones", "slots", "skins", "ik", "transform", "path", "animations"});
    out_.noText();
    out_.string("3.5.51");
    out_.reals({0, 0});
    out_.boolean(false);
    writeBones();
    writeSlots();
    writeIkConstraints();
    writeTransformConstraints();
    writePathConstraints();
    writeSkins();
    writeEvents();
    const auto animations = description_["animations"].entries();
    out_.count(animations.size());
    for (const auto& [name, animation] : animations) {
      out_.string(name);
      writeAnimation(animation);
    }
    return out_.take();
  }

 private:
  /// To which bones the points of an attachment belong; none when to that of the slot.
  struct Binding {
    int32_t slotBone = 0;
    std::vector<std::vector<int32_t>> bones;
  };

  // Names are unique within one list only, so an ik and a transform constraint may share one. The
  // position in the list is the index by which others refer to it.
  static std::string nameIn(const SkeletonDescription& part, std::vector<std::string>& names) {
    const std::string name = part["name"].text();
    if (std::ranges::find(names, name) != names.end()) part.fail("the name occurs twice");
    names.push_back(name);
    return name;
  }

  void writeBones() {
    const std::vector<SkeletonDescription> bones = description_["bones"].items();
    out_.count(bones.size());
    for (const SkeletonDescription& bone : bones) {
      bone.only({"name", "parent", "x", "y", "rotation", "length", "scaleX", "scaleY", "shearX",
                 "shearY", "inherit"});
      const bool root = bones_.empty();
      // Looked up before the bone's own name is added, so a parent has to stand earlier in the
      // list and a bone cannot be its own. That also makes sure that frames_[parent] exists below.
      const int32_t parent = root ? -1 : bone["parent"].oneOf(bones_);
      if (root && bone.has("parent")) bone.fail("the first bone has no parent");
      out_.string(nameIn(bone, bones_));
      if (!root) out_.varint(parent);

      // x and the scales keep their sign, while y, rotation and shears flip: a bone at (5, 8)
      // turned by 30 is stored at (5, -8) turned by -30.
      const BonePose pose = {bone.number("x", 0),         -bone.number("y", 0),
                             -bone.number("rotation", 0), bone.number("scaleX", 1),
                             bone.number("scaleY", 1),    -bone.number("shearX", 0),
                             -bone.number("shearY", 0)};
      const float length = bone.number("length", 0);
      const int32_t inherit = bone.oneOf("inherit", INHERIT);
      out_.reals({pose.rotation, pose.x, pose.y, pose.scaleX, pose.scaleY, pose.shearX, pose.shearY,
                  length});
      out_.varint(inherit);
      frames_.push_back(
          frameOf(root ? BoneFrame() : frames_[parent], pose, static_cast<Inherit>(inherit)));
      lengths_.push_back(length);
    }
  }

  void writeSlots() {
    const std::vector<SkeletonDescription> slots = description_["slots"].items();
    out_.count(slots.size());
    for (const SkeletonDescription& slot : slots) {
      slot.only({"name", "bone", "shows", "blend", "attachments"});
      const std::string name = nameIn(slot, slots_);
      slotBones_.push_back(slot["bone"].oneOf(bones_));
      out_.string(name);
      out_.varint(slotBones_.back());
      out_.u32(0xFFFFFFFF);
      // Null means that the slot shows nothing at first. has() is true for it, which tells it
      // apart from a missing entry, where the attachment named like the slot shows.
      if (slot.has("shows") && slot["shows"].isNull()) {
        out_.noText();
      } else {
        out_.string(slot.text("shows", name));
      }
      out_.varint(slot.oneOf("blend", BLEND_MODES));
    }
  }

  /// What all constraints begin with. Unless they tell it, they work in the order in which they
  /// are written.
  void writeConstraint(const SkeletonDescription& constraint, std::vector<std::string>& names,
                       const std::string& target, const std::vector<std::string>& targets) {
    out_.string(nameIn(constraint, names));
    // The counter runs through the ik, transform and path constraints together and moves on even
    // where `order` is given: if the second of three has order 7, the others still get 0 and 2.
    out_.varint(
        static_cast<int32_t>(constraint.number("order", static_cast<float>(constraintCount_++))));
    const std::vector<SkeletonDescription> bones = constraint["bones"].items();
    if (bones.empty()) constraint.fail("it has no bones");
    out_.count(bones.size());
    for (const SkeletonDescription& bone : bones) out_.varint(bone.oneOf(bones_));
    out_.varint(constraint[target].oneOf(targets));
  }

  void writeIkConstraints() {
    const std::vector<SkeletonDescription> iks = description_["ik"].items();
    out_.count(iks.size());
    for (const SkeletonDescription& ik : iks) {
      ik.only({"name", "order", "bones", "target", "mix", "bend"});
      writeConstraint(ik, iks_, "target", bones_);
      out_.f32(ik.number("mix", 1));
      out_.u8(bend(ik.number("bend", 1)));
    }
  }

  // The sense of turning flips with y, as for rotations: -1 gives 1, while 1 and also 0 give 0xFF,
  // which is -1 as a signed byte.
  static uint32_t bend(float clockwise) { return clockwise < 0 ? 1 : 0xFF; }

  void writeTransformConstraints() {
    const std::vector<SkeletonDescription> transforms = description_["transform"].items();
    out_.count(transforms.size());
    for (const SkeletonDescription& transform : transforms) {
      transform.only({"name", "order", "bones", "target", "x", "y", "rotation", "scaleX", "scaleY",
                      "shearY", "rotateMix", "translateMix", "scaleMix", "shearMix"});
      writeConstraint(transform, transforms_, "target", bones_);
      out_.reals({-transform.number("rotation", 0), transform.number("x", 0),
                  -transform.number("y", 0), transform.number("scaleX", 0),
                  transform.number("scaleY", 0), -transform.number("shearY", 0),
                  transform.number("rotateMix", 1), transform.number("translateMix", 1),
                  transform.number("scaleMix", 1), transform.number("shearMix", 1)});
    }
  }

  void writePathConstraints() {
    const std::vector<SkeletonDescription> paths = description_["path"].items();
    out_.count(paths.size());
    for (const SkeletonDescription& path : paths) {
      path.only({"name", "order", "bones", "slot", "positionMode", "spacingMode", "rotateMode",
                 "rotation", "position", "spacing", "rotateMix", "translateMix"});
      writeConstraint(path, paths_, "slot", slots_);
      out_.varint(path.oneOf("positionMode", POSITION_MODES, 1));
      out_.varint(path.oneOf("spacingMode", SPACING_MODES));
      out_.varint(path.oneOf("rotateMode", ROTATE_MODES));
      out_.reals({-path.number("rotation", 0), path.number("position", 0),
                  path.number("spacing", 0), path.number("rotateMix", 1),
                  path.number("translateMix", 1)});
    }
  }

  void writeSkins() {
    const std::vector<SkeletonDescription> slots = description_["slots"].items();
    // writeDeform takes a skin's number from skins_, so "default" has index 0 only where there are
    // slots; without them the default skin is just a count of 0.
    if (!slots.empty()) skins_.push_back("default");
    out_.count(slots.size());
    for (size_t i = 0; i < slots.size(); ++i) {
      // Held in a variable because the description below keeps only a reference. The source's list
      // runs parallel to `slots`, since items() keeps its order.
      const Value attachments = attachmentsOf(slots[i], source_["slots"].asList()[i]);
      writeAttachments("default", static_cast<int32_t>(i),
                       SkeletonDescription(attachments, "slot " + slots_[i]));
    }
    const auto skins = description_["skins"].entries();
    out_.count(skins.size());
    for (const auto& [name, skin] : skins) {
      if (name == "default") skin.fail("the slots hold its attachments");
      skins_.push_back(name);
      out_.string(name);
      out_.count(skin.entries().size());
      for (const auto& [slot, attachments] : skin.entries()) {
        writeAttachments(name, indexOf(skin, slot, slots_), attachments);
      }
    }
  }

  static int32_t indexOf(const SkeletonDescription& part, const std::string& name,
                         const std::vector<std::string>& names) {
    const auto found = std::ranges::find(names, name);
    if (found == names.end()) part.fail("there is no \"" + name + "\"");
    return static_cast<int32_t>(found - names.begin());
  }

  void writeAttachments(const std::string& skin, int32_t slot,
                        const SkeletonDescription& attachments) {
    out_.varint(slot);
    out_.count(attachments.entries().size());
    for (const auto& [name, attachment] : attachments.entries()) {
      out_.string(name);
      out_.noText();
      // Under these three writeDeform finds the attachment again. writePoints fills in the bones
      // of each point if the attachment names bones; otherwise the list stays empty.
      Binding& binding = bindings_[{skin, slot, name}];
      binding.slotBone = slotBones_[slot];
      const std::string type = attachment.text("type", "region");
      if (type == "region") {
        writeRegion(name, attachment);
      } else if (type == "mesh") {
        writeMesh(name, attachment, binding);
      } else if (type == "linked") {
        writeLinkedMesh(name, attachment);
      } else if (type == "box") {
        writeBox(attachment, binding);
      } else if (type == "path") {
        writePath(attachment, binding);
      } else {
        attachment["type"].fail("there is no \"" + type + "\"");
      }
    }
  }

  void writeType(AttachmentType type) { out_.u8(static_cast<uint32_t>(type)); }

  Size sizeOf(const SkeletonDescription& attachment, const std::string& drawing) const {
    // With both sides given the drawing is not looked up. One side alone replaces only that side:
    // width 50 on a drawing of 100 by 80 gives 50 by 80.
    if (attachment.has("width") && attachment.has("height")) {
      return {attachment["width"].number(), attachment["height"].number()};
    }
    const Size size = sizeOf_(drawing);
    return {attachment.number("width", size.width), attachment.number("height", size.height)};
  }

  void writeRegion(const std::string& name, const SkeletonDescription& region) {
    region.only(
        {"type", "drawing", "x", "y", "rotation", "scaleX", "scaleY", "width", "height", "color"});
    const std::string drawing = region.text("drawing", name);
    const Size size = sizeOf(region, drawing);
    writeType(AttachmentType::region);
    out_.string(drawing);
    out_.reals({-region.number("rotation", 0), region.number("x", 0), -region.number("y", 0),
                region.number("scaleX", 1), region.number("scaleY", 1), size.width, size.height});
    out_.color(region["color"]);
  }

  void writeMesh(const std::string& name, const SkeletonDescription& mesh, Binding& binding) {
    mesh.only({"type", "drawing", "x", "y", "rotation", "scaleX", "scaleY", "width", "height",
               "color", "columns", "rows", "bones"});
    const std::string drawing = mesh.text("drawing", name);
    const Size size = sizeOf(mesh, drawing);
    const auto columns = static_cast<int32_t>(mesh.number("columns", 4));
    const auto rows = static_cast<int32_t>(mesh.number("rows", 4));
    // The upper limit also keeps the point indexes within 16 bits: 100 by 100 cells have 101 * 101
    // = 10201 points. Fractions are already cut off, so 0.5 columns fail as 0.
    if (columns < 1 || rows < 1 || columns > 100 || rows > 100) mesh.fail("no such grid");

    writeType(AttachmentType::mesh);
    out_.string(drawing);
    out_.color(mesh["color"]);
    out_.varint((columns + 1) * (rows + 1));
    const float turn = -mesh.number("rotation", 0) * RADIANS;
    const float width = size.width * mesh.number("scaleX", 1);
    const float height = size.height * mesh.number("scaleY", 1);
    // Gathered now and written later, because the triangles stand between the texture coordinates
    // and the points.
    std::vector<Point> points;
    for (int32_t row = 0; row <= rows; ++row) {
      for (int32_t column = 0; column <= columns; ++column) {
        const float u = static_cast<float>(column) / static_cast<float>(columns);
        const float v = static_cast<float>(row) / static_cast<float>(rows);
        out_.reals({u, v});
        // Measured from the middle of the drawing; v runs down while y runs up, hence the reversed
        // difference. Scale comes first, then the turn, then the shift into the space of the
        // slot's bone.
        const float x = (u - 0.5f) * width, y = (0.5f - v) * height;
        points.push_back({x * std::cos(turn) - y * std::sin(turn) + mesh.number("x", 0),
                          x * std::sin(turn) + y * std::cos(turn) - mesh.number("y", 0)});
      }
    }
    out_.varint(columns * rows * 6);
    for (int32_t row = 0; row < rows; ++row) {
      for (int32_t column = 0; column < columns; ++column) {
        // Points lie row by row, columns + 1 to a row. With 4 columns the cell in row 1, column 2
        // has corner 1 * 5 + 2 = 7 and below 12, which gives the triangles 7, 8, 12 and 12, 8, 13.
        const int32_t corner = row * (columns + 1) + column, below = corner + columns + 1;
        for (const int32_t index : {corner, corner + 1, below, below, corner + 1, below + 1}) {
          out_.i16(index);
        }
      }
    }
    writePoints(points, mesh["bones"], binding);
    out_.varint(0);
  }

  void writeLinkedMesh(const std::string& name, const SkeletonDescription& mesh) {
    mesh.only({"type", "mesh", "skin", "drawing", "color", "deforms"});
    writeType(AttachmentType::linkedMesh);
    out_.string(mesh.text("drawing", name));
    out_.color(mesh["color"]);
    out_.string(mesh.text("skin", "default"));
    out_.string(mesh["mesh"].text());
    out_.boolean(mesh.truth("deforms", true));
  }

  void writeBox(const SkeletonDescription& box, Binding& binding) {
    box.only({"type", "points", "bones"});
    const std::vector<Point> points = toPoints(box["points"]);
    writeType(AttachmentType::boundingBox);
    out_.count(points.size());
    writePoints(points, box["bones"], binding);
  }

  void writePath(const SkeletonDescription& path, Binding& binding) {
    path.only({"type", "points", "bones", "closed", "constantSpeed"});
    const std::vector<Point> knots = toPoints(path["points"]);
    if (knots.size() < 2) path.fail("a path has at least two points");
    const bool closed = path.truth("closed", false);
    const std::vector<Point> line = smoothLine(knots, closed);
    writeType(AttachmentType::path);
    out_.boolean(closed);
    out_.boolean(path.truth("constantSpeed", true));
    out_.count(line.size());
    writePoints(line, path["bones"], binding);
    float length = 0;
    // Running totals, one for each knot: curves of 30, 40 and 50 are stored as 30, 70 and 120. The
    // last curve leads from the last knot back to the first.
    for (size_t i = 0; i < knots.size(); ++i) {
      length += curveLength(line, i, frames_[binding.slotBone]);
      out_.f32(length);
    }
  }

  /// From one knot to the next, in the setup pose.
  static float curveLength(const std::vector<Point>& line, size_t knot, const BoneFrame& frame) {
    std::array<Point, 4> p;
    // The knot, its far handle, the near handle of the next knot and that knot. Knots sit at 3 *
    // knot + 1 in the line, and the modulo closes the round: with 2 knots, knot 1 takes the points
    // 4, 5, 0 and 1.
    for (size_t i = 0; i < 4; ++i) p[i] = line[(knot * 3 + 1 + i) % line.size()];
    float length = 0;
    Point from = p[0];
    constexpr int PIECES = 32;
    for (int i = 1; i <= PIECES; ++i) {
      const float t = static_cast<float>(i) / PIECES, s = 1 - t;
      const float b0 = s * s * s, b1 = 3 * s * s * t, b2 = 3 * s * t * t, b3 = t * t * t;
      const Point to = {b0 * p[0].x + b1 * p[1].x + b2 * p[2].x + b3 * p[3].x,
                        b0 * p[0].y + b1 * p[1].y + b2 * p[2].y + b3 * p[3].y};
      const float dx = to.x - from.x, dy = to.y - from.y;
      // The step goes through the frame's matrix without its origin, so the scale of the slot's
      // bone counts in the length.
      length += std::hypot(frame.a * dx + frame.b * dy, frame.c * dx + frame.d * dy);
      from = to;
    }
    return length;
  }

  void writePoints(const std::vector<Point>& points, const SkeletonDescription& bones,
                   Binding& binding) {
    std::vector<int32_t> bound;
    for (const SkeletonDescription& bone : bones.items()) bound.push_back(bone.oneOf(bones_));
    out_.boolean(!bound.empty());
    // Without bones the points stay in the space of the slot's bone, and binding.bones stays
    // empty, which offsetsOf takes as the sign of this case.
    if (bound.empty()) {
      for (const Point& point : points) out_.reals({point.x, point.y});
      return;
    }
    const BoneFrame& slot = frames_[binding.slotBone];
    for (const Point& point : points) {
      // The way leads through the world in the setup pose. A point at (5, 0) on an unturned slot
      // bone at (10, 0) is at (15, 0), and an unturned bone at (20, 0) stores it as (-5, 0).
      const Point world = {slot.toWorldX(point.x, point.y), slot.toWorldY(point.x, point.y)};
      const std::map<int32_t, float> weights = weightsOf(world, bound);
      out_.count(weights.size());
      for (const auto& [bone, weight] : weights) {
        float x = world.x - frames_[bone].x, y = world.y - frames_[bone].y;
        if (!frames_[bone].toLocal(x, y)) bones.fail("a bone has no size");
        out_.varint(bone);
        out_.reals({x, y, weight});
      }
      binding.bones.emplace_back();
      // Kept in the order written, by rising index, for offsetsOf has to give its numbers in just
      // this order.
      for (const auto& [bone, weight] : weights) binding.bones.back().push_back(bone);
    }
  }

  /// The nearer a bone, the more it moves the point; what hardly would is left out.
  std::map<int32_t, float> weightsOf(Point point, const std::vector<int32_t>& bones) const {
    std::map<int32_t, float> weights;
    float sum = 0;
    for (const int32_t bone : bones) {
      const float distance = distanceTo(bone, point);
      // The 1 that is added keeps the weight finite where the point lies on the bone.
      sum += weights[bone] = 1 / (distance * distance + 1);
    }
    // Distances 0 and 3 give 1 and 0.1, and both stay above the limit of 0.055. At distance 9 the
    // second would be 0.012 against a limit of 0.051 and go.
    std::erase_if(weights, [&](const auto& weight) { return weight.second < sum * 0.05f; });
    sum = 0;
    for (const auto& [bone, weight] : weights) sum += weight;
    // Brings the sum back to 1 after the removal: 1 and 0.1 become 0.91 and 0.09.
    for (auto& [bone, weight] : weights) weight /= sum;
    return weights;
  }

  float distanceTo(int32_t bone, Point point) const {
    const BoneFrame& frame = frames_[bone];
    // The bone is a stretch from its origin along its own x axis, and t is the nearest place on
    // it, clamped to the ends. For length 10 from (0, 0) along x, the point (13, 4) has t 1.3, cut
    // to 1, and distance 5. With length 0 only the origin counts.
    const float dx = frame.a * lengths_[bone], dy = frame.c * lengths_[bone];
    const float square = dx * dx + dy * dy;
    const float along = ((point.x - frame.x) * dx + (point.y - frame.y) * dy);
    const float t = square > 0 ? std::clamp(along / square, 0.0f, 1.0f) : 0;
    return std::hypot(point.x - frame.x - dx * t, point.y - frame.y - dy * t);
  }

  /// One for each name that the animations use; what an event says stands at its keys.
  void writeEvents() {
    std::set<std::string> names;
    for (const auto& [name, animation] : description_["animations"].entries()) {
      // Looks ahead through the animations, since the names come before them in the file. The
      // length test here is what lets writeEventKeys read key[1] without its own.
      for (const SkeletonDescription& whole : animation["events"].items()) {
        const std::vector<SkeletonDescription> key = whole.items();
        if (key.size() < 2 || key.size() > 3) whole.fail("an event is [seconds, name, text]");
        names.insert(key[1].text());
      }
    }
    events_.assign(names.begin(), names.end());
    out_.count(events_.size());
    for (const std::string& name : events_) {
      out_.string(name);
      out_.varint(0);
      out_.f32(0);
      out_.noText();
    }
  }

  void writeAnimation(const SkeletonDescription& animation) {
    animation.only({"bones", "slots", "ik", "transform", "path", "deform", "drawOrder", "events"});
    // The sections come in this fixed order, whatever the document's, and a missing one is written
    // as count 0. The names in braces stand in the order of the codes, since their index is
    // compared with the constants of SkeletonBinary.
    writeTimelines(animation["slots"], slots_, {"attachment", "color"}, [&](int type, auto& keys) {
      if (type == SkeletonBinary::SLOT_ATTACHMENT) {
        // An attachment changes at once, so its keys take no curve; null stands for no attachment.
        writeKeys(keys, 1, false, [&](const auto& key) {
          key[1].isNull() ? out_.noText() : out_.string(key[1].text());
        });
      } else {
        writeKeys(keys, 1, true, [&](const auto& key) { out_.color(key[1]); });
      }
    });
    writeTimelines(animation["bones"], bones_, {"rotate", "translate", "scale", "shear"},
                   [&](int type, auto& keys) {
                     // Translation flips y, shear flips both, scale neither and rotation its
                     // angle, just as writeBones does for the setup pose.
                     const float x = type == SkeletonBinary::BONE_SHEAR ? -1.0f : 1.0f;
                     const float y = type == SkeletonBinary::BONE_SCALE ? 1.0f : -1.0f;
                     if (type == SkeletonBinary::BONE_ROTATE) {
                       writeNumbers(keys, {-1});
                     } else {
                       writeNumbers(keys, {x, y});
                     }
                   });
    const auto iks = animation["ik"].entries();
    out_.count(iks.size());
    for (const auto& [name, keys] : iks) {
      out_.varint(indexOf(keys, name, iks_));
      writeKeys(keys, 2, true, [&](const auto& key) {
        out_.f32(key[1].number());
        out_.u8(bend(key[2].number()));
      });
    }
    const auto transforms = animation["transform"].entries();
    out_.count(transforms.size());
    for (const auto& [name, keys] : transforms) {
      out_.varint(indexOf(keys, name, transforms_));
      writeNumbers(keys, {1, 1, 1, 1});
    }
    writeTimelines(animation["path"], paths_, {"position", "spacing", "mix"},
                   [&](int type, auto& keys) {
                     if (type == SkeletonBinary::PATH_MIX) {
                       writeNumbers(keys, {1, 1});
                     } else {
                       writeNumbers(keys, {1});
                     }
                   });
    const std::vector<SkeletonDescription> deforms = animation["deform"].items();
    out_.count(deforms.size());
    for (const SkeletonDescription& deform : deforms) writeDeform(deform);
    writeDrawOrder(animation["drawOrder"].items());
    writeEventKeys(animation["events"].items());
  }

  /// Things that have several timelines each, named by `types` in the order of their codes.
  void writeTimelines(const SkeletonDescription& things, const std::vector<std::string>& names,
                      const std::vector<std::string>& types, auto writeOne) {
    out_.count(things.entries().size());
    for (const auto& [name, timelines] : things.entries()) {
      out_.varint(indexOf(things, name, names));
      out_.count(timelines.entries().size());
      for (const auto& [type, keys] : timelines.entries()) {
        const int32_t code = indexOf(timelines, type, types);
        out_.u8(static_cast<uint32_t>(code));
        writeOne(code, keys);
      }
    }
  }

  void writeTime(const SkeletonDescription& time, float& last) {
    // Equal times pass and an earlier one fails. `last` starts at 0 in the callers, so a negative
    // first time fails too.
    if (time.number() < last) time.fail("the keys are not in the order of time");
    last = time.number();
    out_.f32(last);
  }

  /// Keys with `width` values each. Only curved ones may tell how they lead to the next.
  void writeKeys(const SkeletonDescription& keys, size_t width, bool curved, auto writeValues) {
    const std::vector<SkeletonDescription> all = keys.items();
    out_.count(all.size());
    float last = 0;
    for (size_t i = 0; i < all.size(); ++i) {
      const std::vector<SkeletonDescription> key = all[i].items();
      // With width 2, [0.5, 10, 20] and, if curved, [0.5, 10, 20, "ease"] pass. An uncurved key
      // must have exactly width + 1 entries.
      if (key.size() <= width || key.size() > width + (curved ? 2 : 1)) {
        all[i].fail("a key has its time and " + std::to_string(width) + " values");
      }
      writeTime(key[0], last);
      writeValues(key);
      // The last key leads nowhere, so no curve is written for it even if it has one; an extra
      // byte would shift what follows.
      if (curved && i < all.size() - 1) writeCurve(key.size() > width + 1 ? &key.back() : nullptr);
    }
  }

  void writeNumbers(const SkeletonDescription& keys, const std::vector<float>& factors) {
    writeKeys(keys, factors.size(), true, [&](const auto& key) {
      for (size_t i = 0; i < factors.size(); ++i) out_.f32(key[i + 1].number() * factors[i]);
    });
  }

  // Linear and step are a single byte; the others add x1, y1, x2, y2. These handles are shares of
  // time and of change, not places, so y keeps its sign here.
  void writeCurve(const SkeletonDescription* curve) {
    static const std::map<std::string, std::array<float, 4>> EASES = {
        {"ease", {0.4f, 0, 0.6f, 1}}, {"easeIn", {0.4f, 0, 1, 1}}, {"easeOut", {0, 0, 0.6f, 1}}};
    if (!curve || (curve->isText() && curve->text() == "linear")) {
      out_.u8(SkeletonBinary::CURVE_LINEAR);
      return;
    }
    if (curve->isText() && curve->text() == "step") {
      out_.u8(SkeletonBinary::CURVE_STEPPED);
      return;
    }
    out_.u8(SkeletonBinary::CURVE_BEZIER);
    if (curve->isText()) {
      const auto found = EASES.find(curve->text());
      if (found == EASES.end()) curve->fail("there is no curve \"" + curve->text() + "\"");
      for (const float handle : found->second) out_.f32(handle);
      return;
    }
    const std::vector<float> handles = curve->numbers();
    if (handles.size() != 4) curve->fail("a curve has two handles, [x1, y1, x2, y2]");
    for (const float handle : handles) out_.f32(handle);
  }

  void writeDeform(const SkeletonDescription& deform) {
    deform.only({"skin", "slot", "attachment", "keys"});
    const std::string skin = deform.text("skin", "default"), name = deform["attachment"].text();
    const int32_t slot = deform["slot"].oneOf(slots_);
    const auto binding = bindings_.find({skin, slot, name});
    if (binding == bindings_.end()) deform.fail("the skin has no such attachment");
    out_.varint(indexOf(deform, skin, skins_));
    // Each deform is a group of its own, so the counts of slots and of attachments are both 1.
    out_.varint(1);
    out_.varint(slot);
    out_.varint(1);
    out_.string(name);
    writeKeys(deform["keys"], 1, true, [&](const auto& key) {
      const std::vector<float> offsets = offsetsOf(toPoints(key[1]), key[1], binding->second);
      out_.count(offsets.size());
      if (offsets.empty()) return;
      out_.varint(0);
      for (const float offset : offsets) out_.f32(offset);
    });
  }

  /// The numbers that move the points; those of several bones are told in the space of each.
  std::vector<float> offsetsOf(const std::vector<Point>& points, const SkeletonDescription& part,
                               const Binding& binding) const {
    std::vector<float> offsets;
    if (binding.bones.empty()) {
      for (const Point& point : points) offsets.insert(offsets.end(), {point.x, point.y});
      return offsets;
    }
    // A shorter list is accepted and moves the first points only.
    if (points.size() > binding.bones.size()) part.fail("there are not so many points");
    const BoneFrame& slot = frames_[binding.slotBone];
    for (size_t i = 0; i < points.size(); ++i) {
      for (const int32_t bone : binding.bones[i]) {
        // An offset is a direction, so the origins are left out and only the matrices count. A
        // point held by two bones gives four numbers, a pair for each.
        float x = slot.a * points[i].x + slot.b * points[i].y;
        float y = slot.c * points[i].x + slot.d * points[i].y;
        // The result needs no test, as writePoints has already thrown for a bone where this fails.
        frames_[bone].toLocal(x, y);
        offsets.insert(offsets.end(), {x, y});
      }
    }
    return offsets;
  }

  void writeDrawOrder(const std::vector<SkeletonDescription>& keys) {
    out_.count(keys.size());
    float last = 0;
    for (const SkeletonDescription& whole : keys) {
      const std::vector<SkeletonDescription> key = whole.items();
      if (key.size() != 2) whole.fail("a draw order is [seconds, {slot: places}]");
      // Sorts the moves by slot index, whatever order the document has. A slot of index 3 with -1
      // is written as 3 and then the five bytes of -1.
      std::map<int32_t, int32_t> moves;
      for (const auto& [slot, places] : key[1].entries()) {
        moves[indexOf(places, slot, slots_)] = static_cast<int32_t>(places.number());
      }
      writeTime(key[0], last);
      out_.count(moves.size());
      for (const auto& [slot, places] : moves) {
        out_.varint(slot);
        out_.varint(places);
      }
    }
  }

  void writeEventKeys(const std::vector<SkeletonDescription>& keys) {
    out_.count(keys.size());
    float last = 0;
    for (const SkeletonDescription& whole : keys) {
      const std::vector<SkeletonDescription> key = whole.items();
      writeTime(key[0], last);
      out_.varint(key[1].oneOf(events_));
      out_.varint(0);
      out_.f32(0);
      out_.boolean(key.size() > 2);
      if (key.size() > 2) out_.string(key[2].text());
    }
  }

  const Value& source_;
  const SkeletonDescription description_;
  const std::function<Size(const std::string&)>& sizeOf_;
  DataOutput out_;

  // A name's position is its index in the file. The lists fill up while their sections are
  // written, so a section can only refer to what came before it.
  std::vector<std::string> bones_, slots_, skins_, iks_, transforms_, paths_, events_;
  int32_t constraintCount_ = 0;
  std::vector<BoneFrame> frames_;  ///< the bones in the setup pose
  std::vector<float> lengths_;
  std::vector<int32_t> slotBones_;
  std::map<std::tuple<std::string, int32_t, std::string>, Binding> bindings_;
};

// Has to follow the defaults of the writers: an attachment without a type is a region, and one
// without `drawing` uses its own name. Boxes and paths have no drawing.
void collectDrawings(const SkeletonDescription& attachments, std::set<std::string>& drawings) {
  for (const auto& [name, attachment] : attachments.entries()) {
    const std::string type = attachment.text("type", "region");
    if (type != "box" && type != "path") drawings.insert(attachment.text("drawing", name));
  }
}

}  // namespace

// Visits the attachments in the order of writeSkins but checks less, so writeSkeleton may still
// reject a description that passes here.
std::set<std::string> drawingsOf(const Value& description) {
  std::set<std::string> drawings;
  const SkeletonDescription skeleton(description, "skeleton");
  const std::vector<SkeletonDescription> slots = skeleton["slots"].items();
  for (size_t i = 0; i < slots.size(); ++i) {
    const Value attachments = attachmentsOf(slots[i], description["slots"].asList()[i]);
    collectDrawings(SkeletonDescription(attachments, "slot " + slots[i]["name"].text()), drawings);
  }
  for (const auto& [name, skin] : skeleton["skins"].entries()) {
    for (const auto& [slot, attachments] : skin.entries()) collectDrawings(attachments, drawings);
  }
  return drawings;
}

runtime::Bytes writeSkeleton(const Value& description,
                             const std::function<Size(const std::string& drawing)>& sizeOf) {
  return FileWriter(description, sizeOf).write();
}

}  // namespace skeleton
