#include "vorel/display/ParticleSettings.h"

#include <numbers>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Text.h"
#include "platform/runtime/Xml.h"

namespace vorel {

namespace {

/// So many squares fit into one mesh.
constexpr double MOST_PARTICLES = 16383;
constexpr double SHORTEST_LIFE = 0.01;
constexpr double DEGREE = std::numbers::pi / 180;

runtime::XmlDocument parse(const std::string& document) {
  return runtime::XmlDocument(runtime::Bytes(document.begin(), document.end()));
}

double number(const pugi::xml_node& root, const char* element, const char* attribute = "value") {
  const double value = root.child(element).attribute(attribute).as_double();
  return std::isfinite(value) ? value : 0;
}

int32_t integer(const pugi::xml_node& root, const char* element) {
  return runtime::toInt(number(root, element));
}

Varying varying(const pugi::xml_node& root, const char* value, const char* variance,
                double unit = 1) {
  return {number(root, value) * unit, number(root, variance) * unit};
}

ParticleColor color(const pugi::xml_node& root, const char* element) {
  return {number(root, element, "red"), number(root, element, "green"),
          number(root, element, "blue"), number(root, element, "alpha")};
}

/// From the numbers by which OpenGL calls its blend factors.
std::string toBlendMode(int32_t source, int32_t destination) {
  constexpr int32_t ZERO = 0, ONE = 1, ONE_MINUS_SOURCE_COLOR = 769, DESTINATION_COLOR = 774;
  if (destination == ONE) return "add";
  if (destination == ONE_MINUS_SOURCE_COLOR) return "screen";
  if (source == DESTINATION_COLOR) return "multiply";
  return source == ZERO ? "erase" : "normal";
}

}  // namespace

std::string ParticleSettings::textureName(const std::string& document) try {
  const auto xml = parse(document);
  const std::string file = xml.root().child("texture").attribute("name").value();
  return file.substr(0, file.find(".png"));
} catch (const runtime::DataError&) {
  return "";
}

ParticleSettings ParticleSettings::read(const std::string& document) {
  const auto xml = parse(document);
  const pugi::xml_node root = xml.root();
  ParticleSettings s;
  s.emitterType = integer(root, "emitterType") == TYPE_RADIAL ? TYPE_RADIAL : TYPE_GRAVITY;
  s.lifespan = varying(root, "particleLifeSpan", "particleLifespanVariance");
  s.lifespan.value = std::max(s.lifespan.value, SHORTEST_LIFE);
  s.capacity = static_cast<int32_t>(std::clamp(number(root, "maxParticles"), 0.0, MOST_PARTICLES));
  s.emissionRate = s.capacity / s.lifespan.value;
  s.defaultDuration = number(root, "duration");
  s.blendMode =
      toBlendMode(integer(root, "blendFuncSource"), integer(root, "blendFuncDestination"));

  s.placeVarianceX = number(root, "sourcePositionVariance", "x");
  s.placeVarianceY = number(root, "sourcePositionVariance", "y");
  s.startSize = varying(root, "startParticleSize", "startParticleSizeVariance");
  s.endSize = varying(root, "finishParticleSize", "FinishParticleSizeVariance");
  s.startRotation = varying(root, "rotationStart", "rotationStartVariance", DEGREE);
  s.endRotation = varying(root, "rotationEnd", "rotationEndVariance", DEGREE);
  s.angle = varying(root, "angle", "angleVariance", DEGREE);
  s.startColor = color(root, "startColor");
  s.startColorVariance = color(root, "startColorVariance");
  s.endColor = color(root, "finishColor");
  s.endColorVariance = color(root, "finishColorVariance");

  s.gravityX = number(root, "gravity", "x");
  s.gravityY = number(root, "gravity", "y");
  s.speed = varying(root, "speed", "speedVariance");
  s.radialAcceleration = varying(root, "radialAcceleration", "radialAccelVariance");
  s.tangentialAcceleration = varying(root, "tangentialAcceleration", "tangentialAccelVariance");

  s.maxRadius = varying(root, "maxRadius", "maxRadiusVariance");
  s.minRadius = varying(root, "minRadius", "minRadiusVariance");
  s.rotatePerSecond = varying(root, "rotatePerSecond", "rotatePerSecondVariance", DEGREE);
  return s;
}

}  // namespace vorel
