/*
 * Decodes a binary skeleton file into SkeletonData. DataInput turns bytes into checked numbers,
 * indices and texts, and FileReader uses it to walk the sections in their fixed order, where later
 * ones name earlier ones by index. Nothing marks where a field starts, so fields without a use
 * must still be read, or all that follows would be misread. Skins are read before the linked
 * meshes get their parents, and animations come last. SkeletonBinary keeps the result and hands
 * out copies with skins of their own.
 */
#include "platform/skeleton/SkeletonBinary.h"

#include <charconv>
#include <set>

#include "platform/runtime/ByteStream.h"
#include "platform/skeleton/Animation.h"
#include "platform/skeleton/BoneFrame.h"

namespace skeleton {

using runtime::DataError;

namespace {

/// Versions above it have a dark colour for each slot.
constexpr double MIN_VERSION = 3.5;
/// Triangles name their corners by signed shorts.
constexpr int32_t MOST_MESH_VERTICES = 1 << 15;

/// The primitives of the format. Whatever the rest of the reader gets from here is checked.
class DataInput {
 public:
  explicit DataInput(const runtime::Bytes& bytes) : reader_(bytes) {}

  int32_t byte() { return reader_.i8(); }
  bool boolean() { return reader_.boolean(); }

  float real() {
    const float value = reader_.f32();
    // NaN and infinity stop here, so the callers can scale and compare without looking for them.
    if (!std::isfinite(value)) throw DataError("a number of the skeleton is not finite");
    return value;
  }

  // Seven bits come from each byte, the lowest first, and a set top bit says that another byte
  // follows, up to five. The bytes AC 02 give 44 + (2 << 7) = 300. The result can be negative even
  // with `optimizePositive`, when the fifth byte sets bit 31.
  int32_t integer(bool optimizePositive) {
    uint32_t value = 0;
    for (int shift = 0; shift < 35; shift += 7) {
      const uint32_t next = reader_.u8();
      value |= (next & 0x7F) << shift;
      if (!(next & 0x80)) break;
    }
    // The lowest bit holds the sign, so that small negative numbers stay short: 4 becomes 2, and 3
    // becomes 1 ^ -1 = -2.
    if (!optimizePositive) value = (value >> 1) ^ (0 - (value & 1));
    return static_cast<int32_t>(value);
  }

  /// A number of things of at least `leastSize` bytes that follow.
  int32_t count(size_t leastSize) {
    const int32_t value = integer(true);
    // Checked before the caller loops or allocates by the number. `leastSize` must not exceed the
    // smallest possible item, or valid files would be refused.
    reader_.expect(value, leastSize);
    return value;
  }

  /// An index into a list of that size.
  int32_t index(size_t size) {
    const int32_t value = integer(true);
    // The sign is tested first, since the cast would turn a negative number into a huge one. In an
    // empty list no index is valid.
    if (value < 0 || static_cast<size_t>(value) >= size) {
      throw DataError("the skeleton names item " + std::to_string(value) + " of " +
                      std::to_string(size));
    }
    return value;
  }

  template <class Enum>
  Enum code(Enum last) {
    // Takes the codes from 0 up to and including `last`, so `last` must be the enum's highest
    // value.
    return static_cast<Enum>(index(static_cast<size_t>(last) + 1));
  }

  // The stored length is one more than the text's: 0 is no text, 1 an empty one, and 6 is followed
  // by five bytes.
  std::optional<std::string> optionalText() {
    const int32_t length = integer(true);
    if (length == 0) return std::nullopt;
    // Widened first, because taking 1 from the lowest int32_t would overflow.
    reader_.expect(static_cast<int64_t>(length) - 1);
    std::string text = reader_.chars(static_cast<size_t>(length) - 1);
    for (const char c : text) {
      // Bytes from 0xF0 on begin four-byte characters in UTF-8, those above U+FFFF. A text with
      // one is refused, while characters of up to three bytes pass.
      if (static_cast<uint8_t>(c) >= 0xF0) throw DataError("");
    }
    return text;
  }
  // For callers to whom a missing text and an empty one mean the same.
  std::string text() { return optionalText().value_or(""); }

  Color color() {
    // Red is in the highest byte and alpha in the lowest: 0xFF800000 is red 1, green 128 / 255,
    // blue 0 and alpha 0.
    const uint32_t rgba = reader_.u32();
    const auto channel = [&](int shift) {
      return static_cast<float>(rgba >> shift & 0xFF) / 255.0f;
    };
    return {channel(24), channel(16), channel(8), channel(0)};
  }

  std::vector<float> reals(size_t count, float scale = 1) {
    // Comes before the vector is made, so that its size is held against the data first.
    reader_.expect(static_cast<int64_t>(count), 4);
    std::vector<float> values(count);
    for (float& value : values) value = real() * scale;
    return values;
  }

  std::vector<uint16_t> shorts(int32_t limit) {
    std::vector<uint16_t> values(count(2));
    for (uint16_t& value : values) {
      value = reader_.u16();
      // Corners are counted from 0, so `limit` itself is already too high.
      if (value >= limit) throw DataError("a mesh names a corner that it lacks");
    }
    return values;
  }

 private:
  runtime::ByteReader reader_;
};

// A mesh that waits for its parent's geometry. The parent may stand in a skin that is read later,
// so it is noted by slot and name; without a skin, the default one is meant.
struct LinkedMesh {
  Ptr<MeshAttachment> mesh;
  std::optional<std::string> skin;
  int32_t slotIndex;
  std::string parent;
};

/// One read of one file.
class FileReader {
 public:
  FileReader(const runtime::Bytes& bytes, AttachmentLoader& loader, float scale)
      : input_(bytes), loader_(loader), scale_(scale) {}

  Ptr<const SkeletonData> read() {
    readHeader();
    readBones();
    readSlots();
    readIkConstraints();
    readTransformConstraints();
    readPathConstraints();
    readSkins();
    // Must precede the animations, whose deform keys are measured against the vertices that a
    // linked mesh takes from its parent.
    resolveLinkedMeshes();
    rig_->sortSteps(data_->skins);
    data_->rig = rig_;
    // Event keys in the animations refer to this list by index.
    readEvents();
    for (int32_t left = input_.count(8); left > 0; --left) {
      const std::string name = input_.text();
      try {
        data_->animations.push_back(readAnimation(name));
      } catch (const std::exception& error) {
        // Puts one message in front of whatever fails inside an animation. Errors from the
        // sections before pass through unchanged.
        throw DataError("Error reading skeleton file. : " + std::string(error.what()));
      }
    }
    return data_;
  }

 private:
  void readHeader() {
    data_->hash = input_.text();
    data_->version = input_.text();
    data_->width = input_.real();
    data_->height = input_.real();
    nonessential_ = input_.boolean();
    // The file leaves out these fields, and more in later sections, when the flag is off.
    if (nonessential_) {
      data_->fps = input_.real();
      data_->imagesPath = input_.text();
    }
    // Reading stops at a second dot, so 3.5.x gives 3.5, which isn't above MIN_VERSION. A text
    // that doesn't start with a number leaves NAN, for which the comparison is false: no dark
    // colours.
    double version = NAN;
    std::from_chars(data_->version.data(), data_->version.data() + data_->version.size(), version);
    hasDarkColors_ = version > MIN_VERSION;
  }

  void readBones() {
    // The least bone has one byte of name, eight numbers of four bytes and one byte of inherit:
    // 34. The first bone has no parent field, so that isn't counted.
    for (int32_t i = 0, count = input_.count(34); i < count; ++i) {
      BoneData bone;
      bone.name = input_.text();
      // Checked against the bones read so far, so a parent stands before its children and there
      // can be no cycle: bone 3 may name only 0 to 2.
      if (i > 0) bone.parent = input_.index(rig_->bones.size());
      bone.setup.rotation = input_.real();
      // Only lengths are scaled; angles and scale factors have no unit of length.
      bone.setup.x = input_.real() * scale_;
      bone.setup.y = input_.real() * scale_;
      bone.setup.scaleX = input_.real();
      bone.setup.scaleY = input_.real();
      bone.setup.shearX = input_.real();
      bone.setup.shearY = input_.real();
      bone.length = input_.real() * scale_;
      bone.inherit = input_.code(Inherit::noScaleOrReflection);
      if (nonessential_) input_.color();
      rig_->bones.push_back(std::move(bone));
    }
  }

  void readSlots() {
    for (int32_t left = input_.count(8); left > 0; --left) {
      SlotData slot;
      slot.name = input_.text();
      slot.bone = input_.index(rig_->bones.size());
      input_.color();  // Every slot starts white; only animations tint it.
      // Unused, but its four bytes stand before the attachment's name.
      if (hasDarkColors_) input_.color();
      slot.attachment = input_.text();
      slot.blendMode = input_.code(BlendMode::screen);
      rig_->slots.push_back(std::move(slot));
    }
  }

  /// What every constraint begins with.
  void readConstraint(auto& constraint, size_t targets) {
    // `targets` is the size of the list that the target points into: the bones for IK and
    // transform constraints, the slots for paths.
    constraint.name = input_.text();
    constraint.order = input_.integer(true);
    for (int32_t left = input_.count(1); left > 0; --left) {
      constraint.bones.push_back(input_.index(rig_->bones.size()));
    }
    constraint.target = input_.index(targets);
  }

  void readIkConstraints() {
    for (int32_t left = input_.count(9); left > 0; --left) {
      IkConstraintData ik;
      readConstraint(ik, rig_->bones.size());
      ik.setup.mix = input_.real();
      // Brought to exactly -1 or 1; a stored 0 counts as 1.
      ik.setup.bend = input_.byte() < 0 ? -1 : 1;
      rig_->iks.push_back(std::move(ik));
    }
  }

  void readTransformConstraints() {
    for (int32_t left = input_.count(44); left > 0; --left) {
      TransformConstraintData transform;
      readConstraint(transform, rig_->bones.size());
      transform.offset.rotation = input_.real();
      transform.offset.x = input_.real() * scale_;
      transform.offset.y = input_.real() * scale_;
      transform.offset.scaleX = input_.real();
      transform.offset.scaleY = input_.real();
      // The file has no shearX for the offset, so a single shear is read here.
      transform.offset.shearY = input_.real();
      transform.setup = readTransformPose();
      rig_->transforms.push_back(std::move(transform));
    }
  }

  TransformPose readTransformPose() {
    TransformPose pose;
    pose.rotateMix = input_.real();
    pose.translateMix = input_.real();
    pose.scaleMix = input_.real();
    pose.shearMix = input_.real();
    return pose;
  }

  void readPathConstraints() {
    for (int32_t left = input_.count(27); left > 0; --left) {
      PathConstraintData path;
      readConstraint(path, rig_->slots.size());
      // The modes have to be known before the position and spacing, since they decide whether
      // those are scaled.
      path.positionMode = input_.code(PositionMode::percent);
      path.spacingMode = input_.code(SpacingMode::percent);
      path.rotateMode = input_.code(RotateMode::chainScale);
      path.offsetRotation = input_.real();
      path.setup.position = input_.real() * positionScale(path);
      path.setup.spacing = input_.real() * spacingScale(path);
      path.setup.rotateMix = input_.real();
      path.setup.translateMix = input_.real();
      rig_->paths.push_back(std::move(path));
    }
  }

  // A fixed position is a length, any other a share of the path. At a scale of 0.5, a fixed 40
  // becomes 20, while a percent position of 0.25 stays. Timelines use the same factor, so that
  // keys and setup agree.
  float positionScale(const PathConstraintData& path) const {
    return path.positionMode == PositionMode::fixed ? scale_ : 1;
  }
  float spacingScale(const PathConstraintData& path) const {
    return path.spacingMode == SpacingMode::percent ? 1 : scale_;
  }

  void readSkins() {
    // The default skin comes first and without a name. If it has no slots it stays out of the
    // list, and the named skins then begin at index 0. readSkinData() relies on it being in front
    // when there is one.
    auto defaultSkin = std::make_shared<Skin>("default");
    if (readSkin(*defaultSkin)) {
      data_->defaultSkin = defaultSkin;
      data_->skins.push_back(defaultSkin);
    }
    for (int32_t left = input_.count(2); left > 0; --left) {
      data_->skins.push_back(std::make_shared<Skin>(input_.text()));
      readSkin(*data_->skins.back());
    }
  }

  /// False for a skin without slots.
  bool readSkin(Skin& skin) {
    const int32_t slots = input_.count(2);
    for (int32_t i = 0; i < slots; ++i) {
      const int32_t slot = input_.index(rig_->slots.size());
      for (int32_t left = input_.count(3); left > 0; --left) {
        const std::string key = input_.text();
        // Null means that the loader doesn't want the attachment. Its bytes have been read all the
        // same, so the next one starts in the right place.
        if (Ptr<Attachment> attachment = readAttachment(skin, slot, key)) {
          skin.set(slot, key, std::move(attachment));
        }
      }
    }
    return slots > 0;
  }

  Ptr<Attachment> readAttachment(const Skin& skin, int32_t slot, const std::string& key) {
    // A missing name falls back to the key, and a missing path later falls back to this name.
    const std::string name = input_.optionalText().value_or(key);
    const int32_t type = input_.byte();
    switch (type) {
      case static_cast<int32_t>(AttachmentType::region):
        return readRegion(skin, name);
      case static_cast<int32_t>(AttachmentType::boundingBox):
        return readBoundingBox(skin, name);
      case static_cast<int32_t>(AttachmentType::mesh):
        return readMesh(skin, name);
      case static_cast<int32_t>(AttachmentType::linkedMesh):
        return readLinkedMesh(skin, slot, name);
      case static_cast<int32_t>(AttachmentType::path):
        return readPath(skin, name);
      default:
        throw DataError("unknown attachment type " + std::to_string(type));
    }
  }

  Ptr<Attachment> readRegion(const Skin& skin, const std::string& name) {
    const std::string path = input_.optionalText().value_or(name);
    // In order: rotation, x, y, scaleX, scaleY, width and height. All is read before the loader is
    // asked, because it may answer null.
    const std::vector<float> numbers = input_.reals(7);
    const Color color = input_.color();
    const Ptr<RegionAttachment> region = loader_.newRegion(skin, name, path);
    if (!region) return nullptr;
    region->path = path;
    region->rotation = numbers[0];
    region->x = numbers[1] * scale_;
    region->y = numbers[2] * scale_;
    region->scaleX = numbers[3];
    region->scaleY = numbers[4];
    region->width = numbers[5] * scale_;
    region->height = numbers[6] * scale_;
    region->color = color;
    // Comes after the fields are set, since worldVertices() reads only the finished corners.
    region->updateOffset();
    return region;
  }

  Ptr<Attachment> readBoundingBox(const Skin& skin, const std::string& name) {
    // The number isn't checked here; readVertices() refuses a negative one.
    const Ptr<const Vertices> points = readVertices(input_.integer(true));
    if (nonessential_) input_.color();
    const Ptr<BoundingBoxAttachment> box = loader_.newBoundingBox(skin, name);
    if (!box) return nullptr;
    box->points = points;
    // Ids start at 1 and run through all kinds of attachments in the file, which leaves 0 free to
    // mean none.
    box->id = ++lastId_;
    return box;
  }

  Ptr<Attachment> readMesh(const Skin& skin, const std::string& name) {
    const std::string path = input_.optionalText().value_or(name);
    const Color color = input_.color();
    // Eight bytes are the two texture coordinates of one corner.
    const int32_t count = input_.count(8);
    if (count > MOST_MESH_VERTICES) throw DataError("a mesh has too many corners");
    auto geometry = std::make_shared<MeshGeometry>();
    geometry->uvs = input_.reals(static_cast<size_t>(count) * 2);
    geometry->triangles = input_.shorts(count);
    if (geometry->triangles.size() % 3) throw DataError("a mesh ends within a triangle");
    geometry->vertices = *readVertices(count);
    // The file counts hull points, from 0 to all of them, hence the + 1. Doubled, it counts
    // numbers: 4 points give 8.
    geometry->hullLength = input_.index(static_cast<size_t>(count) + 1) * 2;
    // This limit lies above any 16-bit value, so edges pass as they are.
    if (nonessential_) geometry->edges = input_.shorts(1 << 16);
    // The size stands at the end of the record, so this must follow the edges.
    const Ptr<MeshAttachment> mesh = endMesh(skin, name, path, color);
    if (mesh) mesh->geometry = std::move(geometry);
    return mesh;
  }

  Ptr<Attachment> readLinkedMesh(const Skin& skin, int32_t slot, const std::string& name) {
    const std::string path = input_.optionalText().value_or(name);
    const Color color = input_.color();
    const std::optional<std::string> parentSkin = input_.optionalText();
    const std::string parent = input_.text();
    const bool inheritDeform = input_.boolean();
    const Ptr<MeshAttachment> mesh = endMesh(skin, name, path, color);
    if (!mesh) return nullptr;
    // The mesh's own id is only a mark that the deform is inherited; it works because ids are
    // never 0.
    mesh->source = inheritDeform ? mesh->id : 0;  // The parent's takes its place later.
    linkedMeshes_.push_back({mesh, parentSkin, slot, parent});
    return mesh;
  }

  /// Reads the size, with which both kinds end. Null for a mesh that the loader leaves out.
  Ptr<MeshAttachment> endMesh(const Skin& skin, const std::string& name, const std::string& path,
                              const Color& color) {
    // Both numbers are read before the loader can answer null, and they are 0 in files without the
    // nonessential data.
    const float width = nonessential_ ? input_.real() * scale_ : 0;
    const float height = nonessential_ ? input_.real() * scale_ : 0;
    const Ptr<MeshAttachment> mesh = loader_.newMesh(skin, name, path);
    if (!mesh) return nullptr;
    mesh->path = path;
    mesh->color = color;
    mesh->width = width;
    mesh->height = height;
    mesh->id = ++lastId_;
    return mesh;
  }

  Ptr<Attachment> readPath(const Skin& skin, const std::string& name) {
    const bool closed = input_.boolean(), constantSpeed = input_.boolean();
    const int32_t count = input_.integer(true);
    // Points come in threes. A closed path needs at least one group and an open one two, so 3
    // points are enough only when closed.
    if (count < (closed ? 3 : 6) || count % 3) throw DataError("a path has no whole curve");
    const Ptr<const Vertices> points = readVertices(count);
    // One length for each three points: 12 points have 4.
    std::vector<float> lengths = input_.reals(static_cast<size_t>(count) / 3, scale_);
    const Color color = nonessential_ ? input_.color() : Color();
    const Ptr<PathAttachment> path = loader_.newPath(skin, name);
    if (!path) return nullptr;
    path->closed = closed;
    path->constantSpeed = constantSpeed;
    path->points = points;
    path->lengths = std::move(lengths);
    path->color = color;
    path->id = ++lastId_;
    return path;
  }

  Ptr<const Vertices> readVertices(int32_t count) {
    // Needed before the casts to size_t below, which would make a negative number huge.
    if (count < 0) throw DataError("a number of points is negative");
    auto points = std::make_shared<Vertices>();
    points->count = count;
    if (!input_.boolean()) {
      points->values = input_.reals(static_cast<size_t>(count) * 2, scale_);
      return points;
    }
    // Builds the layout that Skeleton::placeWeighted() walks: a count and the bone indices in
    // `bones`, and x, y, weight for each bone in `values`. Weights aren't scaled. A point on two
    // bones adds three entries to the first list and six to the second.
    for (int32_t i = 0; i < count; ++i) {
      const int32_t bones = input_.count(13);
      points->bones.push_back(bones);
      for (int32_t bone = 0; bone < bones; ++bone) {
        points->bones.push_back(input_.index(rig_->bones.size()));
        points->values.push_back(input_.real() * scale_);
        points->values.push_back(input_.real() * scale_);
        points->values.push_back(input_.real());
      }
    }
    return points;
  }

  void resolveLinkedMeshes() {
    std::map<std::string_view, Ptr<Skin>> skins;
    // The keys are views of the names inside the skins, which data_ keeps alive. Of two skins with
    // one name, the first stays.
    for (const Ptr<Skin>& skin : data_->skins) skins.emplace(skin->name(), skin);
    for (const LinkedMesh& linked : linkedMeshes_) {
      // An unknown name makes the map answer null, which the next line turns into an error.
      const Ptr<Skin> skin = linked.skin ? skins[*linked.skin] : data_->defaultSkin;
      if (!skin) throw DataError("Skin not found: " + linked.skin.value_or("default"));
      const auto parent =
          std::dynamic_pointer_cast<MeshAttachment>(skin->find(linked.slotIndex, linked.parent));
      // The parent may itself be a linked mesh, provided that it came earlier in the list and so
      // has its geometry by now.
      if (!parent || !parent->geometry) {
        throw DataError("Parent mesh not found: " + linked.parent);
      }
      // Shared, not copied: a change to this geometry would show in the parent too.
      linked.mesh->geometry = parent->geometry;
      if (linked.mesh->source) linked.mesh->source = parent->id;
    }
  }

  void readEvents() {
    for (int32_t left = input_.count(7); left > 0; --left) {
      EventData event;
      event.name = input_.text();
      // Signed form, unlike the counts and indices.
      event.intValue = input_.integer(false);
      event.floatValue = input_.real();
      event.stringValue = input_.text();
      data_->events.push_back(std::make_shared<const EventData>(std::move(event)));
    }
  }

  Ptr<const Animation> readAnimation(const std::string& name) {
    // timelines_ is a member that the section readers fill through keep(), and it is moved out at
    // the end, so each animation must start with it empty.
    timelines_.clear();
    readSlotTimelines();
    readBoneTimelines();
    readIkTimelines();
    readTransformTimelines();
    readPathTimelines();
    readDeformTimelines();
    readDrawOrder();
    // The event keys are the last section of an animation. Theirs is the only argument that reads
    // from the input, so the order in which the arguments are evaluated doesn't matter.
    return std::make_shared<const Animation>(name, std::move(timelines_), readEventKeys());
  }

  // `keys` belongs to the timeline that is handed over. A timeline without keys is dropped, so an
  // animation holds only those with at least one.
  void keep(std::unique_ptr<const Timeline> timeline, const Keys& keys) {
    if (!keys.empty()) timelines_.push_back(std::move(timeline));
  }

  // Shapes the way from the key just added to the next. Types other than these two read nothing
  // more and leave the key as it was added.
  void readCurve(Keys& keys) {
    const int32_t type = input_.byte();
    if (type == SkeletonBinary::CURVE_STEPPED) keys.setStepped();
    if (type == SkeletonBinary::CURVE_BEZIER) {
      const std::vector<float> handles = input_.reals(4);
      keys.setCurve(Curve(handles[0], handles[1], handles[2], handles[3]));
    }
  }

  /// `readValues` writes the numbers of one key; `leastSize` is that of a key without its curve.
  void readValues(ValueTimeline::Kind kind, int32_t target, size_t leastSize, auto readValues) {
    auto timeline = std::make_unique<ValueTimeline>(kind, target);
    Keys& keys = timeline->keys;
    const int32_t count = input_.count(leastSize);
    for (int32_t i = 0; i < count; ++i) {
      float values[4] = {};
      const float time = input_.real();
      readValues(values);
      keys.add(time, values);
      // The last key leads nowhere and so has no curve in the file: three keys come with two
      // curves.
      if (i < count - 1) readCurve(keys);
    }
    keep(std::move(timeline), keys);
  }

  void readReals(ValueTimeline::Kind kind, int32_t target, float scale = 1) {
    const int32_t width = ValueTimeline::widthOf(kind);
    // Four bytes for the time and four for each value, so a kind that is two wide takes at least
    // 12.
    readValues(kind, target, 4 + 4 * width, [&](float* values) {
      for (int32_t i = 0; i < width; ++i) values[i] = input_.real() * scale;
    });
  }

  void readSlotTimelines() {
    for (int32_t slots = input_.count(2); slots > 0; --slots) {
      const int32_t slot = input_.index(rig_->slots.size());
      for (int32_t left = input_.count(2); left > 0; --left) {
        const int32_t type = input_.byte();
        if (type == SkeletonBinary::SLOT_ATTACHMENT) {
          readAttachmentKeys(slot);
        } else if (type == SkeletonBinary::SLOT_COLOR) {
          // Four bytes of time and four of packed colour; the colour becomes four values that can
          // be mixed one by one.
          readValues(ValueTimeline::color, slot, 8, [&](float* values) {
            const Color color = input_.color();
            values[0] = color.r;
            values[1] = color.g;
            values[2] = color.b;
            values[3] = color.a;
          });
        } else {
          throw DataError("unknown slot timeline type " + std::to_string(type));
        }
      }
    }
  }

  void readAttachmentKeys(int32_t slot) {
    auto timeline = std::make_unique<AttachmentTimeline>(slot);
    for (int32_t left = input_.count(5); left > 0; --left) {
      // Keys and names grow together, so that a key's index also finds its name. No curve is read
      // for these keys.
      timeline->keys.add(input_.real());
      timeline->names.push_back(input_.text());
    }
    // Taken before the call, because in one argument list the pointer might be moved from before
    // it is followed.
    const Keys& keys = timeline->keys;
    keep(std::move(timeline), keys);
  }

  void readBoneTimelines() {
    for (int32_t bones = input_.count(2); bones > 0; --bones) {
      const int32_t bone = input_.index(rig_->bones.size());
      for (int32_t left = input_.count(2); left > 0; --left) {
        const int32_t type = input_.byte();
        switch (type) {
          case SkeletonBinary::BONE_ROTATE:
            readRotation(bone);
            break;
          case SkeletonBinary::BONE_TRANSLATE:
            readReals(ValueTimeline::translate, bone, scale_);
            break;
          case SkeletonBinary::BONE_SCALE:
            readReals(ValueTimeline::scale, bone);
            break;
          case SkeletonBinary::BONE_SHEAR:
            readReals(ValueTimeline::shear, bone);
            break;
          default:
            throw DataError("unknown bone timeline type " + std::to_string(type));
        }
      }
    }
  }

  /// A bone turns the shorter way between two keys, so each angle is told from the one before it.
  void readRotation(int32_t bone) {
    float angle = 0;
    readValues(ValueTimeline::rotate, bone, 8, [&](float* values) {
      // Keys at 170 and -170 become 170 and 190, so that the values between them pass 180 and
      // don't run back through 0.
      angle += turned(input_.real() - angle);
      values[0] = angle;
    });
  }

  void readIkTimelines() {
    for (int32_t left = input_.count(2); left > 0; --left) {
      // Nine bytes: four of time, four of mix and one of bend, which becomes a float because the
      // timeline stores nothing else.
      readValues(ValueTimeline::ik, input_.index(rig_->iks.size()), 9, [&](float* values) {
        values[0] = input_.real();
        values[1] = static_cast<float>(input_.byte());
      });
    }
  }

  void readTransformTimelines() {
    for (int32_t left = input_.count(2); left > 0; --left) {
      readReals(ValueTimeline::transform, input_.index(rig_->transforms.size()));
    }
  }

  void readPathTimelines() {
    for (int32_t constraints = input_.count(2); constraints > 0; --constraints) {
      const int32_t index = input_.index(rig_->paths.size());
      // The constraint's modes decide whether the keys are lengths that need scaling.
      const PathConstraintData& path = rig_->paths[index];
      for (int32_t left = input_.count(2); left > 0; --left) {
        const int32_t type = input_.byte();
        switch (type) {
          case SkeletonBinary::PATH_POSITION:
            readReals(ValueTimeline::pathPosition, index, positionScale(path));
            break;
          case SkeletonBinary::PATH_SPACING:
            readReals(ValueTimeline::pathSpacing, index, spacingScale(path));
            break;
          case SkeletonBinary::PATH_MIX:
            readReals(ValueTimeline::pathMix, index);
            break;
          default:
            throw DataError("unknown path timeline type " + std::to_string(type));
        }
      }
    }
  }

  void readDeformTimelines() {
    for (int32_t skins = input_.count(2); skins > 0; --skins) {
      // The index counts the list as readSkins() left it, with the default skin in front only if
      // it has slots.
      const Skin& skin = *data_->skins[input_.index(data_->skins.size())];
      for (int32_t slots = input_.count(2); slots > 0; --slots) {
        const int32_t slot = input_.index(rig_->slots.size());
        for (int32_t left = input_.count(2); left > 0; --left) {
          const std::string name = input_.text();
          // Looks only in this skin, without falling back on the default one. A region also ends
          // up null, as it has no vertices to deform.
          const auto attachment =
              std::dynamic_pointer_cast<const VertexAttachment>(skin.find(slot, name));
          if (!attachment) throw DataError("no attachment to deform: " + name);
          readDeform(slot, *attachment);
        }
      }
    }
  }

  void readDeform(int32_t slot, const VertexAttachment& attachment) {
    // Counts numbers, not points.
    const size_t length = attachment.vertices().deformLength();
    auto timeline = std::make_unique<DeformTimeline>(slot, attachment.id, length);
    const int32_t count = input_.count(5);
    for (int32_t i = 0; i < count; ++i) {
      timeline->keys.add(input_.real());
      DeformTimeline::Frame frame;
      // A key stores only the run that differs. When nothing does, no start follows and the frame
      // keeps no offsets.
      if (const int32_t changed = input_.integer(true)) {
        frame.start = input_.index(length);
        // The run must end within the length: of 10 numbers, a start of 6 allows at most 4. The
        // sign is tested before the cast.
        if (changed < 0 || frame.start + static_cast<size_t>(changed) > length) {
          throw DataError("more is deformed than there are points");
        }
        frame.offsets = input_.reals(static_cast<size_t>(changed), scale_);
      }
      timeline->frames.push_back(std::move(frame));
      if (i < count - 1) readCurve(timeline->keys);
    }
    const Keys& keys = timeline->keys;
    keep(std::move(timeline), keys);
  }

  void readDrawOrder() {
    const auto slots = static_cast<int64_t>(rig_->slots.size());
    auto timeline = std::make_unique<DrawOrderTimeline>();
    for (int32_t left = input_.count(5); left > 0; --left) {
      timeline->keys.add(input_.real());
      std::vector<DrawOrderTimeline::Move> moves;
      std::set<int64_t> places;
      for (int32_t offsets = input_.count(2); offsets > 0; --offsets) {
        const int32_t slot = input_.index(rig_->slots.size());
        // The file gives the distance from the slot's own place: slot 4 with -3 goes to place 1.
        // The sum is made in 64 bits so that it can't overflow.
        const int64_t place = static_cast<int64_t>(slot) + input_.integer(true);
        // Two slots can't take one place, and the moved slots must be listed in rising order.
        // insert() also records the place, and runs only once the range has been checked.
        if (place < 0 || place >= slots || !places.insert(place).second ||
            (!moves.empty() && slot <= moves.back().slot)) {
          throw DataError("the draw order is not one of the slots");
        }
        moves.push_back({slot, static_cast<int32_t>(place)});
      }
      timeline->frames.push_back(std::move(moves));
    }
    const Keys& keys = timeline->keys;
    keep(std::move(timeline), keys);
  }

  std::vector<Event> readEventKeys() {
    std::vector<Event> events;
    for (int32_t left = input_.count(11); left > 0; --left) {
      Event event;
      event.time = input_.real();
      // Events at the same time are allowed and keep the file's order.
      if (!events.empty() && event.time < events.back().time) {
        throw DataError("events are not in the order of time");
      }
      event.data = data_->events[input_.index(data_->events.size())];
      event.intValue = input_.integer(false);
      event.floatValue = input_.real();
      // Only the text can be left to the event's own data; the two numbers are stored with each
      // key.
      event.stringValue = input_.boolean() ? input_.text() : event.data->stringValue;
      events.push_back(std::move(event));
    }
    return events;
  }

  DataInput input_;
  AttachmentLoader& loader_;
  const float scale_;
  bool nonessential_ = false, hasDarkColors_ = false;
  int32_t lastId_ = 0;
  Ptr<SkeletonData> data_ = std::make_shared<SkeletonData>();
  // Stays open to changes while the sections are read; data_ gets it only once the steps are
  // sorted.
  Ptr<Rig> rig_ = std::make_shared<Rig>();
  std::vector<LinkedMesh> linkedMeshes_;
  std::vector<std::unique_ptr<const Timeline>> timelines_;
};

}  // namespace

SkeletonBinary::SkeletonBinary(Ptr<AttachmentLoader> attachmentLoader)
    : attachmentLoader_(std::move(attachmentLoader)) {
  // Refused here because readSkeletonData() dereferences it without asking.
  if (!attachmentLoader_) throw std::invalid_argument("attachmentLoader cannot be null.");
}

Ptr<SkeletonData> SkeletonBinary::readSkeletonData(const runtime::Bytes& bytes) {
  // Assigned only when the whole read succeeds, so a faulty file leaves the skeleton read before
  // in place.
  skeletonData_ = FileReader(bytes, *attachmentLoader_, scale_).read();
  return readSkinData();
}

Ptr<SkeletonData> SkeletonBinary::readSkinData() const {
  if (!skeletonData_) throw std::logic_error("no skeleton has been read");
  auto copy = std::make_shared<SkeletonData>(*skeletonData_);
  // The copy shares the rig, events and animations with the kept data, but gets its own skins, so
  // skins that a caller changes don't alter what later calls answer.
  for (Ptr<Skin>& skin : copy->skins) skin = skin->clone();
  // Must be the clone and not the kept skin; the default skin is the first in the list whenever
  // there is one.
  if (copy->defaultSkin) copy->defaultSkin = copy->skins.front();
  return copy;
}

}  // namespace skeleton
