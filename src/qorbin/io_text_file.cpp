/*
 * Keeps a version text in a form file by reading the whole form, changing one entry and writing
 * everything back. Both directions parse through `entriesOf`, which logs a damaged file and
 * returns no form.
 */
#include "qorbin/io_text_file.h"

#include "platform/data/form.h"
#include "platform/files/file.h"
#include "qorbin/log/utils.h"

namespace qorbin {

namespace {

std::optional<Form> entriesOf(const File& file) {
  auto bytes = file.read();
  auto form = Form::read(textOf(bytes));
  if (!form) Utils::log(file.name() + " is damaged");
  return form;
}

}  // namespace

void IOTextFile::write(const std::string& name, std::string_view version) {
  auto file = File::storage(name);
  Form form;
  // A damaged file counts as empty, so this write replaces its content with the version alone.
  if (file.exists()) form = entriesOf(file).value_or(Form());
  form.set("version", std::string(version));
  file.write(form.write());
}

std::optional<std::string> IOTextFile::read(const std::string& name) {
  auto file = File::storage(name);
  if (!file.exists()) return "";
  auto form = entriesOf(file);
  if (!form) return "";
  auto* version = form->get("version");
  // An intact file without the entry gives `nullopt`, unlike the "" for a missing or damaged file.
  return version ? std::optional(*version) : std::nullopt;
}

void IOTextFile::remove(const std::string& name) { File::storage(name).remove(); }

}  // namespace qorbin
