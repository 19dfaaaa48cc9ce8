#include "app/YolkmoteMain.h"

int main(int argc, char** argv) {
  return yolkmote::YolkmoteMain(argc, argv).run();
}
