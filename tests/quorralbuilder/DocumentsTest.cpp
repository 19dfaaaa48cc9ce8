/*
 * Checks the helpers that read JSON documents for the layout engine, with small documents written
 * into the tests. Values are reached by dotted paths, parameter lists are put together from a
 * template's defaults and a component's own entry, and layouts are parsed from embedded texts when
 * they are asked for.
 */
#include <gtest/gtest.h>

#include "platform/runtime/Json.h"
#include "quorralbuilder/engine/LayoutLoader.h"
#include "quorralbuilder/engine/util/ObjectLocaterUtil.h"
#include "quorralbuilder/engine/util/ParamUtil.h"

namespace quorralbuilder {
namespace {

using runtime::parseJson;
using runtime::Value;

TEST(ObjectLocaterUtil, MembersByPath) {
  const Value setting = parseJson(R"({"size": {"x": 640, "y": 960}, "color": 1})");
  EXPECT_EQ(ObjectLocaterUtil::get(setting, "size.y"), Value(960));
  // The color is a number and has no members, which yields null and no error.
  EXPECT_TRUE(ObjectLocaterUtil::get(setting, "color.y").isNull());
  EXPECT_FALSE(ObjectLocaterUtil::hasProperty(setting, "size.z"));
  // set() returns the changed document, so calls can be nested.
  EXPECT_EQ(ObjectLocaterUtil::del(ObjectLocaterUtil::set(setting, "size.x", 7), "size.y"),
            parseJson(R"({"size": {"x": 7}, "color": 1})"));
}

TEST(ParamUtil, ComponentsHaveTheParametersOfTheirKind) {
  const Value editorTemplate = parseJson(R"({
    "default_component": {"params": ["shared"]}, "default_tolvane_component": {"params": ["control"]},
    "supported_components": [{"cls": "a.Picture", "params": ["own"], "container": false},
      {"cls": "a.Button", "tag": "tolvane"}, {"cls": "a.Format", "tag": "ignore_default", "params": ["size"]}]})");
  const std::pair<const char*, Value::List> cases[] = {{"a.Picture", {"shared", "own"}},
                                                       {"a.Button", {"shared", "control"}},
                                                       {"a.Format", {"size"}},
                                                       {"a.Unknown", {"shared"}}};
  // The shared list comes first, followed by the list for the tag or the component's own. With
  // ignore_default only its own remain, and an unknown class gets the shared list.
  for (const auto& [cls, params] : cases)
    EXPECT_EQ(ParamUtil::getParamByClassName(editorTemplate, cls), params) << cls;
  EXPECT_TRUE(ParamUtil::isContainer(editorTemplate, "a.Picture")) << "the key alone counts";
  EXPECT_EQ(ParamUtil::getDisplayObjectName("quorral.display.Image"), "image");
}

TEST(LayoutLoader, ParsesEachEmbeddedLayoutOnce) {
  const LayoutLoader::Texts embedded = {{"top", R"({"version": "1.0"})"}};
  LayoutLoader::Layouts layouts = {{"top", {}}, {"lost", {}}};
  LayoutLoader loader(embedded, layouts, false);
  // The loader works on the caller's map, so an entry that is still null here shows that
  // construction parsed nothing.
  EXPECT_TRUE(layouts["top"].isNull());
  EXPECT_EQ(loader.load("top")["version"], Value("1.0"));
  EXPECT_EQ(loader.loadByClass(embedded.at("top")), layouts["top"]);
  // One name has an entry but no text, the next has neither, and the last call passes a text that
  // was never embedded.
  EXPECT_THROW(loader.load("lost"), std::logic_error);
  EXPECT_THROW(loader.load("other"), std::logic_error);
  EXPECT_THROW(loader.loadByClass("{}"), std::logic_error);
}

}  // namespace
}  // namespace quorralbuilder
