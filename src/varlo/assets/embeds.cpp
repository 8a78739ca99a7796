#include "varlo/assets/embeds.h"

namespace varlo {

const EmbedClass CommonAssetEmbeds{
    "CommonAssetEmbeds",
    "embeds",
    {{{"SheetA", "SheetC", "SheetD", "HudMain0", "Main0", "Main1"}, {"XML", "Texture"}},
     {{"Rumpelstiltskin30", "Rumpelstiltskin36", "PTSansNarrowBoldChat22", "PTSansNarrowChat22",
       "OpenSansZuvBlack30", "OpenSansZuvBrown22"},
      {"Texture", "XML"}},
     {{"ZuvFeedBgPattern"}, {"Bitmap"}},
     {{"JackpotFeedLights"}, {"Bytes"}}}};

const EmbedClass CommonParticlesEmbeds{
    "CommonParticlesEmbeds",
    "embeds/particles",
    {{{"StarsBrinde", "MissionParticle", "missionCollect", "DBChargingParticle", "DBCollectParticle",
       "AccountFireworks", "zivovoFlushA", "zivovoFlushB", "zivovoExplode", "leprechaumFireworks",
       "storeStar", "classicbigwinchiprain", "classicbigwinfireworks", "classicbigwinsparkitem",
       "vipIconShine"},
      {"Pex", "Texture"}}}};

const EmbedClass HudParticlesEmbeds{
    "HudParticlesEmbeds",
    "embeds/particles",
    {{{"bubbles", "amethyst", "topaz", "emerald", "stars", "vip_star_glimmer", "Brilho", "profile",
       "vipLvUpComet", "vipLvUpCometTrail", "vipLvUpConfeti", "vipLvUpFireworks", "vipLvUpStarflux",
       "vipRiseBarShine", "tourneyStartConfeti"},
      {"Pex", "Texture"}}}};

}  // namespace varlo
