/*
 * Looks up picture names in one constant table, which has a row for each key and a column for each
 * kind of picture. `find` gives an empty view both for an unknown key and for an empty cell, and
 * `named` turns that into nullopt for the card and small names. Promo names do not use the table:
 * they are put together from a category and a number.
 */
#include "varlo/components/icon_names.h"

#include <algorithm>
#include <cctype>

namespace varlo {

namespace {

// The fields are plain views, so a row must be filled from text that lives as long as the program,
// such as string literals.
struct Icons {
  std::string_view key;
  std::string_view card;
  std::string_view small;
  std::string_view big;  // name of the large picture of the game's title, without its ending "_sk"
};

// Keys must be in lower case, because `find` lowers only the name it is asked for. Picture names
// need not follow the key: "cortuna" uses the pictures of "corval", and several keys may share a
// picture.
constexpr Icons icons[] = {
    {"vorlip", "card_vorlip", "lettering_small_vorlip", "lettering_vorlip"},
    {"omatra", "card_omatra", "lettering_small_omatra", "lettering_omatra"},
    {"hulmo", "card_hulmo", "lettering_small_hulmo", "lettering_hulmo"},
    {"cazrin", "card_cazrin", "lettering_small_cazrin", "lettering_cazrin"},
    {"lostrel", "card_lostrel", "lettering_small_lostrel", "lettering_lostrel"},
    {"derravin", "card_derravin", "lettering_small_derravin", "lettering_derravin"},
    {"frulo", "card_frulo", "lettering_small_frulo", "lettering_frulo"},
    {"wemdo", "card_wemdo", "lettering_small_wemdo", "lettering_wemdo"},
    {"halvuk", "card_halvuk", "lettering_small_halvuk", "lettering_halvuk"},
    {"zavi", "card_zavi", "lettering_small_zavi", "lettering_zavi"},
    {"bresmo", "card_bresmo", "lettering_small_bresmo", "lettering_bresmo"},
    {"cortuna", "card_corval", "lettering_small_corval", "lettering_corval"},
    {"dessik", "card_dessik", "lettering_small_dessik", "lettering_dessik"},
    {"quenzo", "card_quenzo", "lettering_small_quenzo", "lettering_quenzo"},
    {"ruvalt", "card_ruvalt", "lettering_small_ruvalt", "lettering_ruvalt"},
    {"estova", "card_estova", "lettering_small_estova", "lettering_estova"},
    {"velto", "card_velto_tucano", "lettering_small_velto", "lettering_velto_tucano"},
    {"veltopro", "card_velto_tucano", "", "lettering_velto_tucano"},
    {"veltospecial", "card_velto_coral", "", "lettering_velto_coral"},
    {"amblo", "card_amblo", "lettering_small_salaamblo", "lettering_salaamblo"},
    {"tolvani", "card_tolvani_merg", "lettering_small_tolvani", "lettering_tolvani_merg"},
    {"tolvanidiver", "card_tolvani_merg", "", "lettering_tolvani_merg"},
    {"tolvaniauto", "card_tolvani_pboi", "", "lettering_tolvani_pboi"},
    {"trunda", "card_plemora", "lettering_small_trunda", "lettering_trunda"},
    {"yulbo", "card_yulbo", "lettering_small_yulbo", "lettering_yulbo"},
    {"grellan", "card_grax", "lettering_small_grellan", "lettering_grellan"},
    {"glimra", "card_glimra", "lettering_small_glimra", "lettering_glimra"},
    {"chat", "", "lettering_small_chat", ""},
    {"general", "", "lettering_small_general", ""},
    {"km", "", "lettering_small_km", ""},
    {"vip", "", "lettering_small_vip", ""},
    {"zuv", "", "lettering_small_zuv", ""},
};

// The member pointer chooses the column, so one search serves all kinds of pictures.
std::string_view find(std::string_view name, std::string_view Icons::*which) {
  auto matches = [&](const Icons& row) {
    // The lambda is applied to `name` only. It takes an unsigned char because `std::tolower` is
    // undefined for negative values. Lengths must be equal too, so "Velto" finds "velto" but not
    // "veltopro".
    return std::ranges::equal(row.key, name, {}, {}, [](unsigned char c) { return std::tolower(c); });
  };
  auto found = std::ranges::find_if(icons, matches);
  return found == std::end(icons) ? std::string_view() : (*found).*which;
}

std::optional<std::string> named(std::string_view name) {
  return name.empty() ? std::nullopt : std::optional<std::string>(name);
}

}  // namespace

std::optional<std::string> VarloIconNames::getGameIconName(std::string_view name, std::string_view room) {
  // The room goes first: game "velto" with room "veltospecial" gives "card_velto_coral". With a
  // room that is not in the table, the same game gives "card_velto_tucano".
  auto ofRoom = find(room, &Icons::card);
  return named(ofRoom.empty() ? find(name, &Icons::card) : ofRoom);
}

std::optional<std::string> VarloIconNames::getSmallGameIconName(std::string_view name) {
  return named(find(name, &Icons::small));
}

std::string VarloIconNames::getBigGameIconName(std::string_view name) {
  // There is no nullopt here: a name that is not found leaves only the ending.
  return std::string(find(name, &Icons::big)) + "_sk";
}

std::string VarloIconNames::getPromoIconName(std::string_view category, int item) {
  // Keeps the number to one digit, so that the "0" in front always makes two digits.
  if (item < 1 || item > 6) item = 1;
  std::string number = "0" + std::to_string(item);
  if (category == "COMBO") return "iconecompracombo" + number;
  if (category == "CASH") return "iconecompradinheiro" + number;
  // Every other category ends up here, and the word before the number changes after 3: item 2
  // gives "iconecompraficha02", item 5 "iconecomprafichas05". Item 9 has become 1 above and gives
  // "iconecompraficha01".
  return (item > 3 ? "iconecomprafichas" : "iconecompraficha") + number;
}

}  // namespace varlo
