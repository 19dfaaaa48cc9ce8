/*
 * Checks the step from a posed skeleton to vertices, and from an atlas text to places on a page.
 * SkeletonMesh gathers neighbouring slots into runs that one draw call can take, with colours
 * already multiplied. The Atlas tests follow trimmed and turned drawings into the corners and
 * texture places of an attachment, and then try texts that must be refused.
 */
#include "Model.h"

TEST(SkeletonMesh, JoinsWhatCanBeDrawnAtOnce) {
  Model model(R"({"bones": [{"name": "root"}], "slots": [
      {"name": "a", "bone": "root"},
      {"name": "touch", "bone": "root",
       "attachments": {"touch": {"type": "box", "points": [0, 0, 9, 0, 9, 9]}}},
      {"name": "b", "bone": "root",
       "attachments": {"b": {"type": "mesh", "columns": 2, "rows": 1, "color": "ff800080"}}},
      {"name": "hidden", "bone": "root", "shows": null},
      {"name": "glow", "bone": "root", "blend": "additive"},
      {"name": "c", "bone": "root"}]})");
  model.skeleton.color = {1, 1, 1, 0.5};
  SkeletonMesh mesh;
  for (int i = 0; i < 2; ++i) {  // The second time gives the same.
    mesh.update(model.skeleton);
    // "a" and "b" share a run, as the box between them draws nothing; "hidden" adds nothing
    // either. "glow" needs another blend mode, and "c" behind it starts a third run.
    ASSERT_EQ(mesh.runs().size(), 3);
    const SkeletonMesh::Run& first = mesh.runs()[0];
    // Four corners for "a" and three by two for the mesh, whose two cells take twelve indices.
    EXPECT_EQ(first.numVertices, 4 + 6);
    EXPECT_EQ(first.numIndices, 6 + 12);
    EXPECT_EQ(first.blendMode, BlendMode::normal);
    EXPECT_EQ(mesh.runs()[1].blendMode, BlendMode::additive);
    // Indices count from the start of their own run.
    EXPECT_EQ(mesh.indices(mesh.runs()[1])[0], 0);
  }
  const quorral::Vertex* vertices = mesh.vertices(mesh.runs()[0]);
  EXPECT_EQ(vertices[0].color, 0x80808080);
  // Alpha is 0.5 times 0.5, or 0x40. Red is multiplied by that and gives 0x40, green gives half of
  // it, 0x20. The bytes stand as alpha, blue, green, red.
  EXPECT_EQ(vertices[4].color, 0x40002040);  // red 1, green and alpha one half, seen at one half
  // From its left lower corner; the picture's places count from the left upper one.
  EXPECT_FLOAT_EQ(vertices[0].x, -20);
  EXPECT_FLOAT_EQ(vertices[0].y, 10);
  EXPECT_FLOAT_EQ(vertices[0].u, 0);
  EXPECT_FLOAT_EQ(vertices[0].v, 1);
  for (size_t i = 0; i < mesh.runs()[0].numIndices; ++i) {
    EXPECT_LT(mesh.indices(mesh.runs()[0])[i], 10);
  }
}

TEST(Atlas, FindsDrawingsOnTheirPages) {
  const Atlas atlas(
      "\r\na-b.png\r\nsize: 100,200\r\nformat: RGBA8888\r\nfilter: Linear,Linear\r\nrepeat: "
      "none\r\n"
      "hat\r\n  rotate: false\r\n  xy: 10, 20\r\n  size: 30, 40\r\n  orig: 50, 60\r\n"
      "  offset: 5, 8\r\n  index: -1\r\n"
      "shoe\r\n  rotate: true\r\n  xy: 10, 20\r\n  size: 30, 40\r\n  orig: 30, 40\r\n"
      "  offset: 0, 0\r\n\r\n\r\na-c.png\r\nsize: 64,64\r\nnose\r\n  xy: 0, 0\r\n  size: 64, "
      "64\r\n");
  ASSERT_EQ(atlas.pages().size(), 2);
  EXPECT_EQ(atlas.pages()[0]->name, "a-b.png");
  EXPECT_EQ(atlas.pages()[1]->name, "a-c.png");
  EXPECT_EQ(atlas.find("nose")->page, atlas.pages()[1]);
  EXPECT_EQ(atlas.find("ear"), nullptr);

  // 5 were cut off at the left and 8 below, so 15 at the right and 12 above.
  RegionAttachment hat("hat", *atlas.find("hat"));
  // Twice the original width of 50, while the height stays at 60. The left edge is then -50 + 2 *
  // 5 = -40, and the lower one -30 + 8 = -22.
  hat.width = 100;
  hat.height = 60;
  hat.updateOffset();
  EXPECT_THAT(hat.corners, near({-40, -22, -40, 18, 20, 18, 20, -22}));
  EXPECT_THAT(hat.uvs, near({0.1, 0.3, 0.1, 0.1, 0.4, 0.1, 0.4, 0.3}, 1e-5));
  // Lying counterclockwise, its upper edge runs up at the left.
  EXPECT_THAT(RegionAttachment("shoe", *atlas.find("shoe")).uvs,
              near({0.5, 0.25, 0.1, 0.25, 0.1, 0.1, 0.5, 0.1}, 1e-5));
}

TEST(Atlas, RefusesWhatIsNone) {
  // A page needs a name and a size of two numbers above 0, and a drawing needs its own lines.
  for (const char* text : {"", "\n\n", "a.png\n", "a.png\nsize: x,1\n", "a.png\nsize: 0,5\n",
                           "a.png\nsize: 5\n", "a.png\nsize: 5,5\nhat\n", "a.png\nsize:\n"}) {
    EXPECT_THROW(Atlas{text}, runtime::DataError) << text;
  }
}
