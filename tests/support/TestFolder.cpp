#include "support/TestFolder.h"

#include <cstdlib>

std::string TestFolder::makePlace() {
  std::string place = std::filesystem::temp_directory_path() / "test-XXXXXX";
  if (!mkdtemp(place.data())) throw runtime::FileError("no place for " + place);
  return place;
}
