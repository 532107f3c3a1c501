#include "core/language.h"

#include "core/resource_manager.h"

namespace {

constexpr std::string_view korean[] = {"만", "억", "조", "경"}, japanese[] = {"万", "億", "兆", "京"},
                           chinese[] = {"万", "亿", "兆", "京"}, taiwanese[] = {"萬", "億", "兆", "京"};

constexpr Language languages[] = {{.inFiles = "kr",
                                   .inAddresses = "ko",
                                   .hasArt = true,
                                   .pictures = "Sprite_local",
                                   .voices = "kr",
                                   .title = "LOGIN_TITLE",
                                   .titleSound = "FX_Title_Kr",
                                   .introMusic = "_kr",
                                   .matchMusic = "Sound/SFX_Matching_KR",
                                   .matchWords = "flip/KOR_0{1..2}",
                                   .tenThousands = korean,
                                   .currency = StoreCurrency::won,
                                   .isSpaced = true,
                                   .hasConsonantKeys = true,
                                   .inNotices = "KO",
                                   .letters = R"(\x{AC00}-\x{D7AF}\x{1100}-\x{11FF}\x{3130}-\x{318F})"},
                                  {.inFiles = "en", .hasArt = true, .isEnglish = true, .isSpaced = true},
                                  {.inFiles = "jp",
                                   .inAddresses = "ja",
                                   .hasArt = true,
                                   .pictures = "Sprite_jp",
                                   .voices = "jp",
                                   .title = "LOGIN_TITLE_JP",
                                   .font = "Font_TTF/font_tessly_jp",
                                   .tenThousands = japanese,
                                   .times = "×",
                                   .currency = StoreCurrency::yen,
                                   .inNotices = "JP",
                                   .letters = R"(\x{3040}-\x{30FF})"},
                                  {.inFiles = "cs",
                                   .inAddresses = "zh",
                                   .hasArt = true,
                                   .pictures = "Sprite_cs",
                                   .voices = "cs",
                                   .title = "LOGIN_TITLE_CHN",
                                   .font = "Font_TTF/font_tessly_cs",
                                   .fontOfUpdate = "ExcludeAssetBundle/Font/arialuni",
                                   .tenThousands = chinese,
                                   .joinsTrillions = true,
                                   .inNotices = "CN",
                                   .badWords = "cs"},
                                  {.inFiles = "ct",
                                   .inAddresses = "zt",
                                   .hasArt = true,
                                   .pictures = "Sprite_ct",
                                   .voices = "jp",
                                   .title = "LOGIN_TITLE_CT",
                                   .font = "Font_TTF/font_tessly_ct",
                                   .fontOfUpdate = "ExcludeAssetBundle/Font/arialuni",
                                   .tenThousands = taiwanese,
                                   .currency = StoreCurrency::dollarOfHongKong,
                                   .inNotices = "TW",
                                   .badWords = "cs"},
                                  {.inFiles = "vi"},
                                  {.inFiles = "th"},
                                  {.inFiles = "id"},
                                  {.inFiles = "ms"},
                                  {.inFiles = "ru"}};
static_assert(std::size(languages) == ResourceManager::LANGUAGE_TYPE::LT_MAX);

}  // namespace

std::span<const Language> Language::all() { return languages; }
const Language& Language::of(int32_t type) {
  using Types = ResourceManager::LANGUAGE_TYPE;
  return languages[type >= 0 && type < Types::LT_MAX ? type : Types::LT_ENGLISH];
}
const Language& Language::current() { return of(ResourceManager::LangType()); }
const Language& Language::ofArt() { return of(util::GetResourceLangType()); }
