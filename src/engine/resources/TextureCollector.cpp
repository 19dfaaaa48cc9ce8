/*
 * Finds the textures, particle configurations and sub-layouts that a layout's tree names, and
 * hands over a table of them, filled from memory where possible and through RsrcManager otherwise.
 * A Collection scans, resolves sub-layouts until none is left, then starts the loads and counts
 * the open ones. Finished textures are kept by mode in a CacheObject, whose lines let a second
 * request for a name join the load under way. A load holds on to the object it began with, so
 * clearing a mode parts it from later requests, while its own line is still served.
 */
#include "engine/resources/TextureCollector.h"

#include "engine/Engine.h"
#include "engine/resources/RsrcManager.h"
#include "platform/quorral/textures/TextureAtlas.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Json.h"
#include "platform/runtime/Shutdown.h"
#include "util/Logger.h"
#include "vorel/core/VorelGlobal.h"

namespace yolkmote {

using quorral::TextureAtlas;
using vorel::VorelGlobal;

namespace {

constexpr const char* TEXTURE_CLASS = "quorral.textures.Texture";
constexpr const char* PARTICLE_ENDING = ".pex";

/// While a name loads, those who want it wait in line. The load owns its line, so that the line
/// goes with a load that is given up.
template <class T>
class Lines {
 public:
  using Line = std::vector<Later<void(Ptr<T>)>>;

  /// Answers the line when it is a new one, for which a load must be started.
  Ptr<Line> join(const std::string& name, Later<void(Ptr<T>)> callback) {
    // An expired line belonged to a load that was given up and counts as unknown, so the next
    // request starts a load instead of waiting for an answer that can't come. The map doesn't own
    // the new line: the caller has to hold it until serve().
    const Ptr<Line> known = byName_[name].lock(), line = known ? known : std::make_shared<Line>();
    byName_[name] = line;
    line->push_back(std::move(callback));
    return known ? nullptr : line;
  }
  /// Takes the line out before anybody is served: who is served may ask for the same name again.
  void serve(const std::string& name, Line& line, const Ptr<T>& thing) {
    byName_.erase(name);
    for (const auto& callback : std::exchange(line, {})) Engine::attempt([&] { callback(thing); });
  }

 private:
  std::map<std::string, runtime::Weak<Line>> byName_;
};

/// The textures of one mode.
struct CacheObject {
  /// A long list shows thousands of pictures, one after another: from some number on, those that
  /// nobody shows any more make room.
  void keep(const std::string& name, const Ptr<Texture>& texture) {
    if (textures.size() >= roomFor) {
      // A count of 1 means that the map is the last holder. The new texture is entered after the
      // sweep, so it isn't dropped before anybody has taken it.
      std::erase_if(textures, [](const auto& kept) { return kept.second.use_count() == 1; });
      // Doubling what is left keeps sweeps rare while much is in use: if 150 of 200 stay, the next
      // one comes at 300 entries; if 20 stay, at 200 again.
      roomFor = std::max(ENOUGH, 2 * textures.size());
    }
    textures[name] = texture;
  }

  static constexpr size_t ENOUGH = 200;
  size_t roomFor = ENOUGH;
  std::map<std::string, Ptr<Texture>> textures;
  std::map<std::string, Ptr<TextureAtlas>> atlases;
  Lines<Texture> waitingForTexture;
  Lines<TextureAtlas> waitingForAtlas;
};

std::map<int32_t, Ptr<CacheObject>>& caches() {
  static runtime::Lasting<std::map<int32_t, Ptr<CacheObject>>> byMode;
  return *byMode;
}
/// Loads keep the object that they were started for. Once it was cleared away, nothing that they
/// bring is kept.
const Ptr<CacheObject>& cacheOf(int32_t mode) {
  // The reference points into the map and ends with clearAll(), so whoever waits for a load has to
  // copy the pointer.
  auto& cache = caches()[mode];
  if (!cache) cache = std::make_shared<CacheObject>();
  return cache;
}

bool isFrame(const std::string& name) {
  // In "home1@touch0_1" the '@' is at index 5, which makes it a frame; in "@x" it is at index 0,
  // before the search begins, so that is a plain name.
  return name.find('@', 1) != std::string::npos;
}
std::string atlasOf(const std::string& name) {
  return name.substr(0, name.find('@'));
}

/// Plain textures serve every mode, whichever loaded them.
Ptr<Texture> findCached(const std::string& name) {
  // A hit is not entered in the asking mode, so it stays at hand just as long as the mode that
  // loaded it keeps it.
  for (const auto& [mode, cache] : caches()) {
    if (const auto texture = runtime::valueAt(cache->textures, name)) return texture;
  }
  return nullptr;
}

/// Atlases serve only the mode that loaded them.
Ptr<TextureAtlas> findAtlas(const std::string& name, int32_t mode) {
  return runtime::valueAt(cacheOf(mode)->atlases, name);
}

void loadPlain(const std::string& name, TextureCollector::TextureCallback callback, int32_t mode) {
  // `name` is held by reference, which works because loadMade() calls `load` before it returns.
  const auto load = [&name](const TextureCollector::TextureCallback& loaded) {
    RsrcManager::getInstance().loadBitmapData(
        VorelGlobal::makePathFromName(name, ".png"),
        always([loaded](const Ptr<runtime::Bitmap>& bitmap) {
          loaded(bitmap ? Texture::fromBitmap(bitmap) : nullptr);
        }));
  };
  TextureCollector::loadMade(name, load, std::move(callback), mode);
}

void loadAtlas(const std::string& name, Later<void(Ptr<TextureAtlas>)> callback, int32_t mode) {
  if (const auto atlas = findAtlas(name, mode)) return callback(atlas);
  const auto cache = cacheOf(mode);
  const auto line = cache->waitingForAtlas.join(name, std::move(callback));
  if (!line) return;
  RsrcManager::getInstance().loadTextureAtlas(
      "rsrc/atlas/" + name + ".xml",
      always([=](const Ptr<const Bytes>& xml, const Ptr<runtime::Bitmap>& bitmap) {
        Ptr<TextureAtlas> atlas;
        // Whatever goes wrong while the atlas is built, the line below must still be served; it
        // then gets null, as it does without a bitmap.
        Engine::attempt([&] {
          if (bitmap) atlas = std::make_shared<TextureAtlas>(Texture::fromBitmap(bitmap), *xml);
        });
        if (atlas) cache->atlases[name] = atlas;
        cache->waitingForAtlas.serve(name, *line, atlas);
      }));
}

// ---- what a layout names -------------------------------------------------------------------

struct Names {
  std::set<std::string> textures, particles, externals;
};

void collect(const Value& node, Names& names) {
  const std::string cls = node["cls"].toText();
  if (cls == TEXTURE_CLASS || cls == "tolvane.textures.Scale3Textures" ||
      cls == "tolvane.textures.Scale9Textures") {
    names.textures.insert(node["textureName"].toText());
  }
  const Value& params = node["params"];
  // A particle needs two loads: its picture goes among the textures, its configuration among the
  // particles.
  if (cls == "vorel.display.Particle" && params.has("particleName")) {
    names.textures.insert(params["textureName"].toText());
    names.particles.insert(params["particleName"].toText());
  }
  if (cls == "quorral.display.FrameClip" && params["textureNames"].isList()) {
    for (const Value& name : params["textureNames"].asList()) names.textures.insert(name.toText());
  }
  if (node["constructorParams"].isList()) {
    for (const Value& entry : node["constructorParams"].asList()) collect(entry, names);
  }
  if (params.isMap()) {
    for (const auto& [name, value] : params.asMap()) {
      if (value.has("cls")) collect(value, names);
    }
  }
}

void scan(const Value& node, Names& names) {
  if (!node.isMap()) return;
  collect(node, names);
  if (node["children"].isList()) {
    for (const Value& child : node["children"].asList()) {
      if (!child["customParams"]["forEditor"].toBool()) scan(child, names);
    }
  }
  const std::string source = node["customParams"]["source"].toText();
  if (!source.empty()) names.externals.insert(source);
}

/// One loading of a layout's resources. The loads on their way own it.
class Collection : public std::enable_shared_from_this<Collection> {
 public:
  // The mediator is held by reference and may be asked again after a sub-layout has arrived, so it
  // has to outlive the loading.
  Collection(AssetMediator& mediator,
             Later<void(Ptr<const quorralbuilder::ResourceTable>)> callback, int32_t mode)
      : mediator_(mediator), callback_(std::move(callback)), mode_(mode) {}

  void start(const Value& layout) {
    scan(layout, names_);
    addExternals();
  }
  void start(Names names) {
    names_ = std::move(names);
    loadAll();
  }

 private:
  /// Sub-layouts of the package are scanned at once; the others are loaded, and may name more.
  void addExternals() {
    while (!names_.externals.empty()) {
      // The name is taken out before its layout is scanned, since scan() adds to the same set. Two
      // sub-layouts that name each other don't loop forever: the second time, `seen_` has the name
      // and it is skipped.
      const std::string name = names_.externals.extract(names_.externals.begin()).value();
      if (!seen_.insert(name).second) continue;
      const Value external = mediator_.getExternalData(name);
      if (!external.isNull()) {
        scan(external["layout"], names_);
        continue;
      }
      RsrcManager::getInstance().loadLayoutData(
          "rsrc/json/" + name + ".json", always([self = shared_from_this()](const Value& document) {
            scan(document["layout"], self->names_);
            self->addExternals();
          }));
      // Sub-layouts are loaded one at a time. The callback enters addExternals() again, so
      // loadAll() is reached once, when no name is left.
      return;
    }
    loadAll();
  }

  void loadAll() {
    // The 1 stands for this method, so that loads answering within the call can't end the count
    // early. With one load, the count goes to 2; if it answers at once, it falls to 1 and the line
    // below makes it 0. If it answers later, the line below leaves 1 and keep() finishes.
    open_ = 1;
    for (const std::string& name : names_.textures) addTexture(name);
    for (const std::string& name : names_.particles) addParticle(name);
    if (--open_ == 0) callback_(table_);
  }

  /// The last one that had to wait hands the table over at the end of the frame: what is built of
  /// it takes long.
  void keep(const std::string& name, const Value& resource) {
    (*table_)[name] = resource;
    // A texture that failed comes here too and gets an entry with null; without it the count would
    // stay above zero and the table would not be handed over.
    if (--open_ == 0)
      Engine::addSequentialCallback(
          always([self = shared_from_this()] { self->callback_(self->table_); }));
  }

  void addTexture(const std::string& name) {
    if (name.empty()) return;
    const auto atlas = isFrame(name) ? findAtlas(atlasOf(name), mode_) : nullptr;
    if (const auto texture = Engine::assetManager().getTexture(name)) {
      (*table_)[name] = texture;
    } else if (atlas) {
      (*table_)[name] = atlas->getTexture(name);
    } else if (const auto cached = isFrame(name) ? nullptr : findCached(name)) {
      (*table_)[name] = cached;
    } else {
      // Counted before the call, because loadTexture() may answer within it.
      ++open_;
      TextureCollector::loadTexture(
          name, always([=, self = shared_from_this()](const Ptr<Texture>& loaded) {
            self->keep(name, loaded);
          }),
          mode_);
    }
  }

  void addParticle(const std::string& name) {
    const std::string key = name + PARTICLE_ENDING, packed = Engine::assetManager().getXml(name);
    if (!packed.empty()) {
      (*table_)[key] = packed;
      return;
    }
    ++open_;
    RsrcManager::getInstance().loadByteArray(
        "rsrc/particle/" + key,
        always([=, self = shared_from_this()](const Ptr<const Bytes>& bytes) {
          self->keep(key, std::string(bytes->begin(), bytes->end()));
        }));
  }

  AssetMediator& mediator_;
  Later<void(Ptr<const quorralbuilder::ResourceTable>)> callback_;
  const int32_t mode_;
  Names names_;
  std::set<std::string> seen_;
  Ptr<quorralbuilder::ResourceTable> table_ = std::make_shared<quorralbuilder::ResourceTable>();
  int32_t open_ = 0;  ///< loads that have not answered, and loadAll() itself
};

}  // namespace

void TextureCollector::preloadTextures(const Value& document, AssetMediator& mediator,
                                       Later<void(Ptr<const ResourceTable>)> callback,
                                       int32_t cacheMode) {
  const Value parsed = document.isText() ? runtime::parseJson(document.asText()) : document;
  // Nobody else holds the collection. The callbacks of its loads keep it alive; when nothing has
  // to be waited for, it ends with this statement, after the table was handed over.
  std::make_shared<Collection>(mediator, std::move(callback), cacheMode)->start(parsed["layout"]);
}

void TextureCollector::getTextures(const Value::List& names,
                                   Later<void(Ptr<const ResourceTable>)> callback,
                                   int32_t cacheMode) {
  Names sorted;
  for (const Value& entry : names) {
    if (!entry.isMap()) {
      sorted.textures.insert(entry.toText());
    } else {
      // A particle entry brings its configuration alone; its texture needs an entry of its own,
      // unlike in collect(), which adds both.
      auto& kind = entry["cls"].toText() == PARTICLE ? sorted.particles : sorted.textures;
      kind.insert(entry["name"].toText());
    }
  }
  std::make_shared<Collection>(Engine::assetMediator(), std::move(callback), cacheMode)
      ->start(std::move(sorted));
}

void TextureCollector::loadTexture(const std::string& name, TextureCallback callback,
                                   int32_t cacheMode) {
  if (!isFrame(name)) return loadPlain(name, std::move(callback), cacheMode);
  // The whole atlas is loaded for one frame, and the frame isn't kept under its own name. A
  // missing atlas ends like a missing frame, with a warning and null.
  loadAtlas(atlasOf(name), always([=](const Ptr<TextureAtlas>& atlas) {
              const auto frame = atlas ? atlas->getTexture(name) : nullptr;
              if (!frame) Logger::warn("no frame {}", name);
              callback(frame);
            }),
            cacheMode);
}

void TextureCollector::loadTextureForTask(const Ptr<vorel::TaskQueue>& queue,
                                          const std::string& name, TextureCallback callback,
                                          int32_t cacheMode) {
  queue->addTask(always([=] {
    loadTexture(name, always([=](const Ptr<Texture>& texture) {
                  // The queue hears of the end after the callback has used the texture. A null
                  // texture ends the task too.
                  callback(texture);
                  queue->taskDone();
                }),
                cacheMode);
  }));
}

void TextureCollector::loadTextureRsrc(const std::string& file, TextureCallback callback,
                                       int32_t cacheMode) {
  loadPlain(file, std::move(callback), cacheMode);
}

// Looks in the caches of all modes but joins a line of the given mode alone, so two modes that ask
// at the same time both call `make`. It has to answer even when it fails, since the line waits for
// that; null is passed on but not kept, so the next request tries again.
void TextureCollector::loadMade(const std::string& name,
                                const std::function<void(TextureCallback)>& make,
                                TextureCallback callback, int32_t cacheMode) {
  if (const auto texture = findCached(name)) return callback(texture);
  const auto cache = cacheOf(cacheMode);
  const auto line = cache->waitingForTexture.join(name, std::move(callback));
  if (!line) return;
  make(always([=](const Ptr<Texture>& texture) {
    if (texture) cache->keep(name, texture);
    cache->waitingForTexture.serve(name, *line, texture);
  }));
}

void TextureCollector::loadSnsImage(int32_t snsType, const Ptr<vorel::TaskQueue>& queue,
                                    TextureCallback callback) {
  // An unknown type adds no task and is answered within the call, even when there is a queue.
  if (snsType != 0 && snsType != 1) return callback(nullptr);
  const std::string name = snsType == 0 ? "ar0@btn_twitter" : "ar0@btn_fb";
  if (queue) {
    loadTextureForTask(queue, name, std::move(callback));
  } else {
    loadTexture(name, std::move(callback));
  }
}

void TextureCollector::clearAll(int32_t cacheMode) {
  caches().erase(cacheMode);
}

void TextureCollector::clearAtName(const std::string& name, int32_t cacheMode) {
  // An atlas goes by its own name, such as "home1". A load under way isn't stopped and enters its
  // result afterwards.
  cacheOf(cacheMode)->textures.erase(name);
  cacheOf(cacheMode)->atlases.erase(name);
}

}  // namespace yolkmote
