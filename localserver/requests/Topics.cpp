#include "localserver/Topic.h"

namespace yolkmote::server {

void loginTopic(Topic&);
void progressTopic(Topic&);
void ordersTopic(Topic&);
void touchesTopic(Topic&);
void openingTopic(Topic&);
void takeoverTopic(Topic&);
void menuTopic(Topic&);
void codesTopic(Topic&);
void campaignsTopic(Topic&);
void tutorialTopic(Topic&);
void homeTopic(Topic&);
void daydreamsTopic(Topic&);
void filmsTopic(Topic&);
void hiddenCreaturesTopic(Topic&);
void cookingTopic(Topic&);
void rouletteTopic(Topic&);
void collectionTopic(Topic&);
void shopTopic(Topic&);
void storeTopic(Topic&);
void gachaTopic(Topic&);
void friendsTopic(Topic&);
void visitsTopic(Topic&);
void residentsTopic(Topic&);
void rankingTopic(Topic&);
void boxTopic(Topic&);
void welcomeTopic(Topic&);
void dialogMailsTopic(Topic&);
void socialTopic(Topic&);
void cameraTopic(Topic&);
void sharesTopic(Topic&);
void adsTopic(Topic&);
void profileTopic(Topic&);
void missionsTopic(Topic&);
void eventsTopic(Topic&);
void countsTopic(Topic&);

const Topic& topics() {
  static const Topic all = [] {
    Topic topic;
    // Progress opens what the others build on; the last three tell what came of them all.
    for (const auto add :
         {loginTopic,    progressTopic,    ordersTopic,    touchesTopic,         openingTopic,
          takeoverTopic, menuTopic,        codesTopic,     campaignsTopic,       tutorialTopic,
          homeTopic,     daydreamsTopic,   filmsTopic,     hiddenCreaturesTopic, cookingTopic,
          rouletteTopic, collectionTopic,  shopTopic,      storeTopic,           gachaTopic,
          friendsTopic,  visitsTopic,      residentsTopic, rankingTopic,         boxTopic,
          welcomeTopic,  dialogMailsTopic, socialTopic,    cameraTopic,          sharesTopic,
          adsTopic,      profileTopic,     missionsTopic,  eventsTopic,          countsTopic}) {
      add(topic);
    }
    return topic;
  }();
  return all;
}

}  // namespace yolkmote::server
