#include "support/Pictures.h"

#include <filesystem>
#include <fstream>

#include "platform/quorral/core/Display.h"

runtime::Ptr<runtime::Bitmap> takePicture(const std::string& name) {
  auto bitmap = quorral::Display::current().screenshot();
  const std::filesystem::path folder = "build/pictures";
  std::filesystem::create_directories(folder);
  const runtime::Bytes png = bitmap->encodePng();
  std::ofstream(folder / (name + ".png"), std::ios::binary)
      .write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
  return bitmap;
}
