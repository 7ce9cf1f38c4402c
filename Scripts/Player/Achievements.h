// Achievements.h
// What the saves and the social-gaming service call the achievements.
#pragma once

namespace Achievements
{
// These texts are keys. AchievementManager finds its rows by them, writes them into the save and
// passes them to the service. If one is changed, saved lines with the old text find no row and
// their progress is skipped.
inline constexpr char SKY_SCRAPER[] = "grp.com.kz.pellmoor2.skyscraper";
inline constexpr char SHEAR_LEADER[] = "grp.com.kz.pellmoor2.shearleader";
inline constexpr char SHEEP_COUNTER[] = "grp.com.kz.pellmoor2.sheepcounter";
inline constexpr char WOOLY_JUMPER[] = "grp.com.kz.pellmoor2.woolyjumper";
inline constexpr char WOOLY_LOOPING[] = "grp.com.kz.pellmoor2.woolylooping";
// No text may contain a comma or a line break, because the save separates its fields and lines
// with these.
inline constexpr char I_DONT_GIVE_A_LAMB[] = "grp.com.kz.pellmoor2.idontgivealamb";
inline constexpr char SHEEP_IMPACT[] = "grp.com.kz.pellmoor2.sheepimpact";
inline constexpr char I_LOVE_EWE[] = "grp.com.kz.pellmoor2.iloveewe";
inline constexpr char SHEEP_HAPPENS[] = "grp.com.kz.pellmoor2.sheephappens";
inline constexpr char CLOUD_BURST[] = "grp.com.kz.pellmoor2.cloudburst";
inline constexpr char RAIN_MAKER[] = "grp.com.kz.pellmoor2.rainmaker";
inline constexpr char SHEEP_HIT_THE_FAN[] = "grp.com.kz.pellmoor2.sheephitthefan";
inline constexpr char LAWN_MOWER[] = "grp.com.kz.pellmoor2.lawnmower";
inline constexpr char BAAD_HATTER[] = "grp.com.kz.pellmoor2.baadhatter";
inline constexpr char PAINTING_BY_NUMBERS[] = "grp.com.kz.pellmoor2.paintingbynumbers";
inline constexpr char CAPTAIN_BLACKBAA[] = "grp.com.kz.pellmoor2.captainblackbaa";
inline constexpr char BILLY_THE_SHEEP[] = "grp.com.kz.pellmoor2.billythesheep";
inline constexpr char SHEEP_WEEK[] = "grp.com.kz.pellmoor2.sheepweek";
// Being inline, each array is one object for the whole program, however many source files include
// it.
inline constexpr char GOD_OF_THUNDER[] = "grp.com.kz.pellmoor2.godofthunder";
inline constexpr char ART_COLLECTOR[] = "grp.com.kz.pellmoor2.artcollector";
inline constexpr char NOT_A_MOMENT_TOO_SOON[] = "grp.com.kz.pellmoor2.notamomenttoosoon";
inline constexpr char THE_GOOD_SHEPHERD[] = "grp.com.kz.pellmoor2.thegoodshepherd";
inline constexpr char SNOWMAN_SQUAD[] = "grp.com.kz.pellmoor2.snowmansquad";
inline constexpr char MINI_SNOWMAN[] = "grp.com.kz.pellmoor2.minisnowman";
inline constexpr char CONIFERS[] = "grp.com.kz.pellmoor2.conifers";
inline constexpr char GREAT_EGG_HUNT[] = "grp.com.kz.pellmoor2.greategghunt";
// A further name also needs a row with its steps in kAchievements; until then a report for it only
// logs an error.
inline constexpr char ADVENTURER[] = "grp.com.kz.pellmoor2.adventurer";
}
