/*
 * Tests the binary skeleton format from both sides. Some files are laid out byte by byte with
 * File, so that the reader is checked without the writer; others come from the writer and go
 * through Model. RICH, a description with many kinds of parts, is also damaged at random to see
 * that reading and playing survive it. The last tests cover the writer's own messages and its list
 * of drawings. Faults in the data are expected as runtime::DataError.
 */
#include <fstream>
#include <random>

#include "Model.h"

namespace {

/// Lays a file out by hand. Texts are a length plus one and then the bytes.
struct File : runtime::ByteWriter {
  using ByteWriter::bytes;
  // Each value becomes one byte. The using line above keeps the inherited bytes() visible, which
  // this overload would otherwise hide; read needs it to fetch the finished data.
  File& bytes(std::initializer_list<uint32_t> values) {
    for (const uint32_t value : values) u8(value);
    return *this;
  }
  File& reals(std::initializer_list<float> values) {
    for (const float value : values) f32(value);
    return *this;
  }
  File& string(const std::string& text) {
    // One byte is enough for the short texts here. Numbers from 128 on take more than one, so
    // longer texts could not be written this way.
    u8(static_cast<uint32_t>(text.size() + 1));
    chars(text);
    return *this;
  }
  File& header(const std::string& version) {
    string("hash").string(version).reals({320, 240}).bytes({0});
    return *this;
  }
  File& bone(const std::string& name, int parent) {
    string(name);
    // The root has no parent byte at all; -1 stands for that.
    if (parent >= 0) u8(static_cast<uint32_t>(parent));
    reals({0, 0, 0, 1, 1, 0, 0, 0}).bytes({0});
    return *this;
  }
};

/// Three slots of one bone, no constraints.
File threeSlots(const std::string& version = "3.5.51") {
  File file;
  file.header(version).bytes({1}).bone("root", -1).bytes({3});
  for (const char* name : {"a", "b", "c"}) {
    // The bone's number, then the colour in four bytes.
    file.string(name).bytes({0, 255, 0, 0, 128});
    // The versions are compared as text: "3.6.53" comes after "3.6", "3.5.51" before it. Only the
    // newer files have these four bytes.
    if (version > "3.6") file.bytes({1, 2, 3, 4});
    file.string("att").bytes({1});
  }
  // Three empty lists of constraints. The caller goes on from here with the skins.
  file.bytes({0, 0, 0});
  return file;
}

Ptr<SkeletonData> read(const File& file) {
  return SkeletonBinary(anyDrawing()).readSkeletonData(file.bytes());
}

std::string errorOf(const File& file) {
  try {
    read(file);
    // Differs from an empty message, which one broken file really gives. Other kinds of exception
    // are not caught and fail the test.
    return "none";
  } catch (const runtime::DataError& error) {
    return error.what();
  }
}

// The tests address its slots by number: 0 is the rail, 1 the jelly and 2 the hand. The hand lists
// no attachments and so shows the drawing of its own name. Halfway through the animation the jelly
// changes to a linked mesh, while the deform keys name the first mesh only.
const char* RICH = R"({
  "bones": [{"name": "root"},
    {"name": "left_top", "parent": "root", "x": -50, "y": -100},
    {"name": "body", "parent": "root", "length": 40, "rotation": -90},
    {"name": "head", "parent": "body", "x": 40, "length": 30, "inherit": "noScale"},
    {"name": "arm", "parent": "body", "x": 30, "y": 10, "length": 20},
    {"name": "hand", "parent": "arm", "x": 20, "length": 20},
    {"name": "ball", "parent": "root", "x": 40, "y": -30},
    {"name": "cart", "parent": "root", "length": 10}],
  "slots": [
    {"name": "rail", "bone": "root",
     "attachments": {"rail": {"type": "path", "points": [0, 0, 50, 20, 100, 0], "closed": true}}},
    {"name": "jelly", "bone": "body", "attachments": {
      "jelly": {"type": "mesh", "bones": ["body", "head"], "columns": 2, "rows": 2},
      "jelly2": {"type": "linked", "mesh": "jelly"},
      "stiff": {"type": "linked", "mesh": "jelly", "deforms": false}}},
    {"name": "hand", "bone": "hand", "blend": "screen"}],
  "skins": {"winter": {"hand": {"hand": {"drawing": "glove"}}}},
  "ik": [{"name": "reach", "bones": ["arm", "hand"], "target": "ball"}],
  "transform": [{"name": "follow", "bones": ["head"], "target": "ball", "rotateMix": 0.1}],
  "path": [{"name": "ride", "bones": ["cart"], "slot": "rail", "rotateMode": "chain"}],
  "animations": {"idle_loop": {
    "bones": {"body": {"rotate": [[0, 0, "ease"], [1, 10]], "scale": [[0, 1, 1], [1, 1, 2]]}},
    "slots": {"jelly": {"attachment": [[0, "jelly"], [0.5, "jelly2"]],
                        "color": [[0, "ffffff"], [1, "ff000080"]]}},
    "ik": {"reach": [[0, 1, 1]]}, "transform": {"follow": [[0, 1, 1, 1, 1]]},
    "path": {"ride": {"position": [[0, 0], [1, 1]]}},
    "deform": [{"slot": "jelly", "attachment": "jelly", "keys": [[0, [1, 1]], [1, [5, 5, 5, 5]]]}],
    "drawOrder": [[0.5, {"hand": -1}]],
    "events": [[0.5, "sound_egg", "x:1"]]}}})";

}  // namespace

// Follows the order of the file: default skin, other skins, events, then one animation. The checks
// below read the same values back.
TEST(SkeletonBinary, ReadsAFileLaidOutByHand) {
  File file = threeSlots();
  file.bytes({1, 1, 1}).string("att").bytes({0, 0, 0});  // default skin: slot 1, one region
  // Rotation, x, y, both scales, width and height, then the colour. No path was given, so the name
  // "att" serves as the path.
  file.reals({0, 1, 2, 1, 1, 40, 20}).bytes({255, 0, 0, 128});
  file.bytes({1}).string("winter").bytes({0});
  // The two bytes 0x80 0x01 make 128, seven bits at a time with the lowest first. Signed numbers
  // are folded, even ones being twice the value, so this is 64.
  file.bytes({1}).string("ping").bytes({0x80, 0x01}).reals({0.5}).string("note");
  // Six empty lists of timelines stand before the draw order.
  file.bytes({1}).string("run").bytes({0, 0, 0, 0, 0, 0});
  // One draw order: slot 2 goes two places back. A negative number takes five bytes.
  file.bytes({1}).reals({0}).bytes({1, 2, 0xFE, 0xFF, 0xFF, 0xFF, 0x0F});
  // Two events. 0x03 is odd and unfolds to -2, 0x04 is even and gives 2. The byte after the real
  // number says whether a text follows; the first event has none and takes "note" from its
  // definition.
  file.bytes({2}).reals({0.25}).bytes({0, 0x03}).reals({2}).bytes({0});
  file.reals({1.5}).bytes({0, 0x04}).reals({3}).bytes({1}).string("own");

  const Ptr<SkeletonData> data = read(file);
  EXPECT_EQ(data->hash, "hash");
  EXPECT_EQ(data->width, 320);
  EXPECT_EQ(data->rig->slots[2].name, "c");
  EXPECT_EQ(data->rig->slots[2].blendMode, BlendMode::additive);
  EXPECT_EQ(Skeleton(data).pose().slots[2].color.a, 1);  // Slots start white, whatever they say.
  ASSERT_EQ(data->skins.size(), 2);
  EXPECT_EQ(data->skins[0], data->defaultSkin);
  const auto region =
      std::dynamic_pointer_cast<RegionAttachment>(data->defaultSkin->find(1, "att"));
  ASSERT_TRUE(region);
  EXPECT_EQ(region->path, "att");
  EXPECT_EQ(region->y, 2);
  EXPECT_FLOAT_EQ(region->color.a, 128 / 255.0f);
  EXPECT_EQ(data->events[0]->intValue, 64);

  const Ptr<const Animation> run = data->findAnimation("run");
  ASSERT_TRUE(run);
  // The last event, at 1.5, sets the length, since nothing else in the animation lasts longer.
  EXPECT_EQ(run->duration(), 1.5);
  EXPECT_EQ(run->events()[0].intValue, -2);
  EXPECT_EQ(run->events()[0].stringValue, "note");
  EXPECT_EQ(run->events()[1].intValue, 2);
  EXPECT_EQ(run->events()[1].stringValue, "own");
  Skeleton skeleton(data);
  run->apply(skeleton, skeleton.pose(), 0);
  EXPECT_THAT(skeleton.pose().drawOrder, testing::ElementsAre(2, 0, 1));
}

TEST(SkeletonBinary, NewerFilesHaveADarkColourForEachSlot) {
  const Ptr<SkeletonData> data = read([] {
    File file = threeSlots("3.6.53");
    // No skins, events or animations. Had the four extra bytes of a slot not been read, all that
    // follows would be out of place.
    file.bytes({0, 0, 0, 0});
    return file;
  }());
  // The last slot's attachment is right only if the dark colours of the slots before it were
  // passed over.
  EXPECT_EQ(data->rig->slots[2].attachment, "att");
  EXPECT_EQ(data->defaultSkin, nullptr);
}

TEST(SkeletonBinary, SaysWhatIsWrong) {
  const auto slots = [](std::initializer_list<uint32_t> rest) {
    File file = threeSlots();
    file.bytes(rest);
    return file;
  };
  // A linked mesh "m" in slot 0 whose parent is "p".
  const auto linked = [&](const std::string& skin) {
    File file = slots({1, 0, 1});
    file.string("m").bytes({0, 3, 0, 0, 0, 0, 0}).string(skin).string("p").bytes({0, 0, 0, 0});
    return file;
  };
  // Both the skin and the parent are missing here, and the skin is named. The default skin can be
  // found, so there the parent is what is missing.
  EXPECT_EQ(errorOf(linked("fur")), "Skin not found: fur");
  EXPECT_EQ(errorOf(linked("default")), "Parent mesh not found: p");
  EXPECT_EQ(errorOf(slots({1, 0, 1, 2, 'x', 0, 9})), "unknown attachment type 9");
  // Three slots are numbered 0 to 2, so 3 is just past the end.
  EXPECT_EQ(errorOf(slots({1, 3, 1})), "the skeleton names item 3 of 3");
  File animation = slots({0, 0, 0, 1, 2, 'x', 1, 0, 1, 7});
  // Gives the reader bytes to go on with, so that the unknown type is the fault and not the end of
  // the file.
  animation.reals({0, 0, 0, 0});
  EXPECT_EQ(errorOf(animation), "Error reading skeleton file. : unknown slot timeline type 7");
  File fourBytes;
  // A single character of four UTF-8 bytes in the first text. It is refused with an error whose
  // message is empty.
  fourBytes.string("\xF0\x9F\x8D\xB3").bytes({0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
  EXPECT_EQ(errorOf(fourBytes), "");
  EXPECT_THROW(SkeletonBinary(nullptr), std::invalid_argument);
}

TEST(SkeletonBinary, ScalesPlacesAndLengths) {
  SkeletonBinary reader(anyDrawing());
  reader.setScale(2);
  const Skeleton skeleton(reader.readSkeletonData(written(R"({"bones": [{"name": "root", "x": 10}],
    "slots": [{"name": "box", "bone": "root",
               "attachments": {"box": {"type": "box", "points": [3, 4]}}}]})")));
  std::vector<float> world(2);
  skeleton.worldVertices(0, world);
  // Both the bone's 10 and the point (3, 4) are doubled: 20 + 6 and 8.
  EXPECT_THAT(world, near({26, 8}));
}

TEST(SkeletonBinary, CopiesDifferInTheirSkinsOnly) {
  Model model(RICH);
  // The bones, slots and animations are shared by pointer; the attachments are made anew, so a
  // change in one skin cannot reach another.
  const Ptr<SkeletonData> copy = model.reader.readSkinData();
  EXPECT_EQ(copy->rig, model.data->rig);
  EXPECT_EQ(copy->animations, model.data->animations);
  EXPECT_NE(copy->defaultSkin->find(2, "hand"), model.data->defaultSkin->find(2, "hand"));

  // What one model shows instead of its hand, no later copy shows.
  model.data->defaultSkin->set(2, "hand", nullptr);
  // The setup pose looks the attachment up in the skin again and now finds none.
  model.skeleton.setToSetupPose();
  EXPECT_EQ(model.skeleton.pose().slots[2].attachment, nullptr);
  EXPECT_TRUE(model.reader.readSkinData()->defaultSkin->find(2, "hand"));

  // Every copy deforms, its linked meshes with it unless they are told not to.
  Skeleton other(copy);
  // Gives the number of deform values in slot 1 after the animation was applied; 0 would mean that
  // the timeline did not recognise the attachment. The animations are shared, so they have to know
  // the meshes of the copy as well as those they were read with.
  const auto deformAt = [&](float time, const char* attachment) {
    other.setToSetupPose();
    other.pose().slots[1].attachment = other.findAttachment(1, attachment);
    for (const auto& timeline : {copy->animations[0]}) timeline->apply(other, other.pose(), time);
    return other.pose().slots[1].deform.size();
  };
  EXPECT_GT(deformAt(0.25, "jelly"), 0);
  EXPECT_GT(deformAt(0.75, "jelly"), 0);  // By then it shows the linked mesh.
}

/// Broken files give an error, or a skeleton that can be played; never a crash or a long wait.
TEST(SkeletonBinary, SurvivesBrokenFiles) {
  const runtime::Bytes whole = written(RICH);
  // FUZZ_SECONDS makes the run longer or shorter; without it the loop takes a second and a half.
  const char* seconds = std::getenv("FUZZ_SECONDS");
  const auto until = std::chrono::steady_clock::now() +
                     std::chrono::milliseconds(seconds ? std::atoi(seconds) * 1000 : 1500);
  // A fixed seed gives the same row of damaged files each time. Only how many of them are reached
  // depends on the speed of the machine.
  std::mt19937 random(1);
  int played = 0, refused = 0;
  while (std::chrono::steady_clock::now() < until) {
    runtime::Bytes bytes = whole;
    // One to four changes, made to a fresh copy of the good file.
    for (uint32_t changes = random() % 4 + 1; changes > 0; --changes) {
      const size_t at = random() % bytes.size();
      switch (random() % 4) {
        case 0:
          bytes[at] = static_cast<uint8_t>(random());
          break;
        case 1:
          bytes[at] ^= static_cast<uint8_t>(1 << random() % 8);
          break;
        case 2:
          // Up to seven bytes of 0xFF. Their high bit says that a number goes on, so they can also
          // yield huge counts and indices.
          bytes.insert(bytes.begin() + static_cast<ptrdiff_t>(at), random() % 8, 0xFF);
          break;
        default:
          // Takes out up to eight bytes, but stops at the end of the data.
          bytes.erase(
              bytes.begin() + static_cast<ptrdiff_t>(at),
              bytes.begin() + static_cast<ptrdiff_t>(std::min(bytes.size(), at + random() % 9)));
          // The next change takes a remainder by the size, which must not be 0.
          if (bytes.empty()) bytes.push_back(0);
      }
    }
    try {
      const Ptr<SkeletonData> data = SkeletonBinary(anyDrawing()).readSkeletonData(bytes);
      Skeleton skeleton(data);
      SkeletonMesh mesh;
      AnimationState state(std::make_shared<AnimationStateData>(data));
      // If the file has several animations, each fades into the next, so that mixing is tried too.
      state.data()->defaultMix = 0.2;
      for (const auto& animation : data->animations) {
        state.setAnimation(0, animation->name(), true);
        // The start, two short steps, and one that runs through several passes of a one-second
        // loop.
        for (const double step : {0.0, 0.1, 0.3, 5.0}) {
          state.update(step);
          state.apply(skeleton);
          skeleton.updateWorldTransform();
          // Meshes and bounds use indices from the file as well, so a wrong one that slipped past
          // the reader would show here.
          mesh.update(skeleton);
          skeleton.bounds();
        }
      }
      ++played;
    } catch (const runtime::DataError&) {
      // Only a DataError counts as refused; another exception leaves the test and fails it.
      ++refused;
    }
  }
  // If either were 0, the damage would be too heavy or too light to test anything.
  EXPECT_GT(played, 0);
  EXPECT_GT(refused, 0);
}

TEST(SkeletonWriter, NamesTheFaultyPart) {
  struct Case {
    const char *description, *message;
  };
  // Each description has a single fault, and the message leads to it by its path. In the third,
  // rotate/1/0 is the time of the second key, which is 0 after a first key at 1.
  for (const Case& c :
       {Case{R"({"bones": [{"name": "a"}, {"name": "b", "parent": "c"}]})",
             "skeleton/bones/b/parent: there is no \"c\""},
        Case{R"({"bones": [{"name": "a", "rotaton": 5}]})",
             "skeleton/bones/a: \"rotaton\" is unknown here"},
        Case{R"({"bones": [{"name": "a"}], "animations": {"x": {"bones": {"a": {
                    "rotate": [[1, 0], [0, 5]]}}}}})",
             "skeleton/animations/x/bones/a/rotate/1/0: the keys are not in the order of time"},
        Case{R"({"bones": [{"name": "a"}], "slots": [{"name": "s", "bone": "a",
                    "attachments": {"s": {"color": "red"}}}]})",
             "slot s/s/color: write a colour as rrggbbaa"}}) {
    try {
      written(c.description);
      // Reached only when the writer accepted the faulty description.
      ADD_FAILURE() << c.message;
    } catch (const runtime::DataError& error) {
      EXPECT_STREQ(error.what(), c.message);
    }
  }
}

TEST(SkeletonWriter, TellsTheDrawingsItNeeds) {
  // The names come sorted. "rail" is missing since a path needs no drawing, and the skin's "hand"
  // asks for "glove", while the plain hand still needs its own.
  EXPECT_THAT(drawingsOf(runtime::parseJson(RICH)),
              testing::ElementsAre("glove", "hand", "jelly", "jelly2", "stiff"));
}
