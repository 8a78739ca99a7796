// The languages, and the words of each.
#include <algorithm>

#include "host/features/features.h"

namespace host {

namespace {

constexpr Language LANGUAGES[] = {{"en_US", "1"},  {"pt_BR", "55"}, {"es_LA", "52"},
                                  {"fr_FR", "33"}, {"it_IT", "39"}, {"de_DE", "49"}};

/// In English, Portuguese and Spanish.
struct Text {
  const char* key;
  const char* texts[3];
};
constexpr Text TEXTS[] = {
    {"attention", {"Attention", "Atenção", "Atención"}},
    {"quitSingleapp", {"Are you sure you want to quit?", "Quer mesmo sair?", "¿Seguro que quieres salir?"}},
    {"Exit", {"Exit", "Sair", "Salir"}},
    {"Support_entry_cancel", {"Cancel", "Cancelar", "Cancelar"}},
    {"tryAgain", {"Try Again", "Tente Novamente", "Inténtalo de nuevo"}},
    {"ok", {"ok", "ok", "ok"}},
    {"guestName", {"Guest", "Convidado", "Invitado"}},
    {"rateTitle", {"Enjoying the game?", "Gostando do jogo?", "¿Te gusta el juego?"}},
    {"rateDesc",
     {"Tell others what you think of it.", "Conte aos outros o que você acha.",
      "Cuéntales a otros qué te parece."}},
    {"rateNow", {"Rate Now", "Avaliar Agora", "Valorar Ahora"}},
    {"rateLater", {"Later", "Mais Tarde", "Más Tarde"}},
    {"rateNever", {"No, Thanks", "Não, Obrigado", "No, Gracias"}},
};

/// The texts that are not the program's own English ones, as pairs.
Value::List textsOf(const Language& language) {
  std::string_view code = language.code;
  int column = code == "pt_BR" ? 1 : code == "es_LA" ? 2 : 0;
  Value::List list;
  for (const auto& text : TEXTS) list.push_back(Value::List{text.key, text.texts[column]});
  return list;
}

void tellTexts(Message& request, Reply& reply) {
  reply.add("dt")["texts"] = textsOf(languageOf(request["locale"].toText(), ""));
}

}  // namespace

const Language& languageOf(const std::string& code, const std::string& device) {
  auto byCode = std::ranges::find_if(LANGUAGES, [&](const auto& one) { return code == one.code; });
  if (byCode != std::end(LANGUAGES)) return *byCode;
  auto spoken = std::ranges::find_if(LANGUAGES, [&](const auto& one) {
    return device.size() == 2 && std::string_view(one.code).starts_with(device);
  });
  return spoken == std::end(LANGUAGES) ? LANGUAGES[0] : *spoken;
}

void speakTexts(Vocabulary& words) {
  words.add("dt", "texts:value>value");
  words.add("dtr", "locale");
}

void serveTexts(Desk& desk) {
  desk.onHello([](const Visit& visit, Reply& reply) { tellTexts(visit.message, reply); });
  desk.server.gateway.on("dtr",
                         [](const Request& request, Reply& reply) { tellTexts(*request.message, reply); });
}

}  // namespace host
