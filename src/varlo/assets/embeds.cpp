/*
 * Defines the tables of embedded files, each with its own name, a folder and groups of entries. A
 * group pairs base names with kinds of file, so "SheetA" with "Texture" belongs to the member name
 * "SheetATexture", which CommonAssetsManager cuts back to "SheetA".
 */
#include "varlo/assets/embeds.h"

namespace varlo {

// The names in the font group equal the strings in the HUD font list. Phase 2 of the common pack
// compares them to leave these atlases out, so change both together.
const EmbedClass CommonAssetEmbeds{
    "CommonAssetEmbeds",
    "embeds",
    {{{"SheetA", "SheetC", "SheetD", "HudMain0", "Main0", "Main1"}, {"XML", "Texture"}},
     {{"Rumpelstiltskin30", "Rumpelstiltskin36", "PTSansNarrowBoldChat22", "PTSansNarrowChat22",
       "OpenSansZuvBlack30", "OpenSansZuvBrown22"},
      {"Texture", "XML"}},
     {{"ZuvFeedBgPattern"}, {"Bitmap"}},
     {{"JackpotFeedLights"}, {"Bytes"}}}};

// An effect is listed with both its Pex and its Texture. The two HUD particle tables below use the
// same folder.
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

const EmbedClass SinglesHudParticlesEmbeds{
    "SinglesHudParticlesEmbeds",
    "embeds/particles",
    {{{"btenviar", "singles_bonus_colect_glow", "singles_cross_btn_glow", "singles_bonus_chips",
       "singles_bonus_unavailable"},
      {"Pex", "Texture"}}}};

// Here a third list gives file names that differ from the entry names. They pair by position,
// "chipMtl" with "chip6.mtl" and "greenTex" with "greens.png", so both lists need the same length
// and order.
const EmbedClass Particle3DAssetEmbeds{
    "Particle3DAssetEmbeds",
    "embeds/scene3d",
    {{{"chipMtl", "chipObj", "greenMtl", "greenObj", "greensMtl", "greensObj", "chip01", "chip02", "chip03",
       "green01", "green02", "green03"},
      {"Bytes"},
      {"chip6.mtl", "chip6.obj", "green6.mtl", "green6.obj", "greens6.mtl", "greens6.obj", "chip01.xml",
       "chip02.xml", "chip03.xml", "green01.xml", "green02.xml", "green03.xml"}},
     {{"chipTex", "particleGlow", "greenTex"}, {"Bitmap"}, {"chip.png", "glow.png", "greens.png"}}}};

}  // namespace varlo
