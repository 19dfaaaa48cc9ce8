// Makes the app package from the content folder.  usage: packer CONTENT PACKAGE
//
// The package mirrors the content, and the ending of a file or folder tells what becomes of it:
//   NAME.json .txt .html .png .pex   copied
//   NAME.svg            NAME.png; data-scale on the root element sets the pixels for one unit
//   NAME.atlas/*.svg    NAME.png and NAME.xml, a texture atlas. The frames are called "NAME@file"
//                       below rsrc/, "FOLDER-file" below assets/ (FOLDER is the one that NAME.atlas
//                       stands in) and "file" everywhere else.
//   NAME.skeleton/      NAME.skel, NAME.atlas and NAME.png from skeleton.json and the drawings
//                       beside it; SkeletonWriter.h tells how it is written
//   NAME.notes.json     NAME.mp3; Score.h tells how music and effects are written
//   NAME.film/          NAME.mp4; Film.h tells how it is written
// A drawing stands alone: it can't refer to other files.
//
// master/ and texts/ become the master data (MasterData.h), layouts/ is expanded (its README.md),
// and the fonts of the game are added. Whatever layouts and master data name must exist, and what
// one language has, each other needs; what is missing is an error, as is every broken file.

#include <iostream>

#include "Packer.h"

int main(int argc, char** argv) {
  if (argc != 3) {
    std::cerr << "usage: packer CONTENT PACKAGE\n";
    return 2;
  }
  try {
    const packer::Report report = packer::pack(argv[1], argv[2]);
    for (const std::string& fault : report.faults) std::cerr << fault << "\n";
    if (report.made || report.removed) {
      std::cout << report.made << " files made, " << report.removed << " removed\n";
    }
    return report.faults.empty() ? 0 : 1;
  } catch (const std::exception& error) {
    std::cerr << "packer: " << error.what() << "\n";
    return 1;
  }
}
