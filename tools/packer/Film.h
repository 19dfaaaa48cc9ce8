#pragma once

#include <filesystem>

#include "platform/runtime/Value.h"

namespace packer {

/// An MP4 film from a folder with drawings, sound.notes.json (Score.h) and film.json:
///
///   {
///     "size": [540, 960], "seconds": 5,
///     "layers": [                     from the back to the front
///       {"drawing": "sky"},           by default with its middle in the film's middle
///       {"drawing": "egg", "x": 270,  a number, or keys [seconds, value] with soft moves between
///        "y": [[0, -100], [0.5, 480]], "scaleX": 1, "scaleY": 1, "scale": 1, "rotation": 0,
///        "alpha": 1}
///     ]
///   }
///
/// The game turns every film by a quarter to the right, so an upright one is stored on its side.
runtime::Bytes makeFilm(const std::filesystem::path& folder);

}  // namespace packer
