/*
 * Keeps one object for each currency code and writes prices with the sign of their currency.
 * `resolve` looks a code up in a table that grows on demand, and `USD` is a shortcut to one entry
 * of it. `format` takes such an object and finds the text around the number in the fixed list
 * `forms`.
 */
#include "domain/store/currency.h"

#include <map>
#include <memory>

#include "qorbin/text/text_utils.h"

namespace domain {

namespace {

/// What stands before and after the number in a price.
struct Form {
  std::string_view code;
  std::string_view before;
  std::string_view after;
};

// A space between sign and number is part of the text, as in " €" or "kr ". Several currencies
// share a sign, such as "$" for USD and MXN, so a written price does not tell which currency it is
// in.
constexpr Form forms[] = {
    {"BRL", "R$", ""},  {"EUR", "", " €"},    {"GBP", "£", ""},    {"USD", "$", ""},    {"MXN", "$", ""},
    {"CLP", "$", ""},   {"AUD", "$", ""},     {"CAD", "$", ""},    {"NZD", "$", ""},    {"SGD", "$", ""},
    {"ARS", "$", ""},   {"TWD", "$", ""},     {"UYU", "$", ""},    {"COP", "$ ", ""},   {"HKD", "HK$", ""},
    {"SEK", "", " kr"}, {"NOK", "kr ", ""},   {"ISK", "kr ", ""},  {"DKK", "", " kr."}, {"JPY", "¥", ""},
    {"CNY", "¥", ""},   {"PLN", "", " zł"},   {"CZK", "", " Kč"},  {"HUF", "", " Ft"},  {"RON", "", " RON"},
    {"ZAR", "R", ""},   {"RUB", "", " ₽"},  {"BOB", "Bs", ""},   {"VEF", "Bs", ""},   {"PEN", "S/", ""},
    {"MYR", "RM", ""},  {"IDR", "Rp", ""},    {"CHF", "CHF ", ""}, {"CRC", "₡", ""},    {"ILS", "", " ₪"},
    {"PHP", "₱", ""},   {"VND", "₫ ", ""},    {"BGN", "", " лв."}, {"INR", "₹ ", ""},   {"KRW", "₩", ""},
    {"NGN", "₦", ""},   {"NIO", "C$", ""},    {"BDT", "৳", ""},    {"DZD", "DA", ""},   {"EGP", "E£", ""},
    {"KES", "K", ""},   {"PKR", "Rs", ""},    {"GTQ", "Q", ""},    {"PYG", "", " ₲"},   {"HNL", "L", ""},
    {"KZT", "", " ₸"},  {"UAH", "", " грн."}, {"MAD", "", " MAD"}, {"TRY", "₺", ""},
};

}  // namespace

const Currency& Currency::resolve(std::string_view code) {
  // The map is never deleted, so the references handed out stay valid until the program ends.
  // `std::less<>` lets `find` take a `string_view` without building a string.
  static auto* all = new std::map<std::string, std::unique_ptr<const Currency>, std::less<>>;
  auto found = all->find(code);
  if (found == all->end()) {
    // The constructor is private, so `std::make_unique` could not call it.
    found = all->emplace(code, std::unique_ptr<const Currency>(new Currency(std::string(code)))).first;
  }
  return *found->second;
}
const Currency& Currency::USD() {
  static const Currency& usd = resolve("USD");
  return usd;
}

std::string Currency::format(double price, int offset, const Currency& currency) {
  Form form{currency.code, currency.code, ""};  // a currency without a known sign is shown by its code
  // A code without a row keeps the form above: 5 in "XYZ" starts with "XYZ" directly before the
  // digits. CHF has a row for the sake of its space.
  for (const auto& known : forms) {
    if (known.code == currency.code) form = known;
  }
  return std::string(form.before) + TextUtils::formatNumber(price, offset) + std::string(form.after);
}

}  // namespace domain
