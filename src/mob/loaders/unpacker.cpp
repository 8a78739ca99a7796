/*
 * Streams an archive from the reader through the validator to the disk, one entry at a time.
 * Success, failed checks, network errors and failed writes all meet in `end`, where `running_`
 * lets only the first of them report. After `stop`, `done` is not called.
 */
#include "mob/loaders/unpacker.h"

#include "qorbin/log/utils.h"

namespace mob {

Unpacker::Unpacker() {
  reader_.opened.listen({this, [this] { opened(); }});
  reader_.httpStatus.listen({this, &Unpacker::onStatus});
  reader_.entry.listen({this, &Unpacker::onEntry});
  reader_.progress.listen({this, [this](double loaded, double total) { progress(loaded, total); }});
  reader_.complete.listen({this, &Unpacker::onComplete});
  for (auto* error : {&reader_.ioError, &reader_.securityError, &reader_.parseError}) {
    error->listen({this, &Unpacker::problem});
  }
}

void Unpacker::start(const std::string& url, File target, const std::string& fileId) {
  validator_ = PackValidator(fileId);
  target_ = std::move(target);
  // For "zavi/en_US" this gives "en_US/". Without a slash, `rfind` returns `npos`, and adding 1
  // wraps to 0, so the whole id is kept.
  part_ = fileId.substr(fileId.rfind('/') + 1) + "/";
  running_ = true;
  reader_.load(url);
}

void Unpacker::stop() {
  running_ = false;
  reader_.close();
}

void Unpacker::onStatus(int status) {
  if (status != 0 && status != 200) problem("status " + std::to_string(status));
}

template <class Check>
bool Unpacker::inspect(Check check) {
  try {
    check();
    return true;
  } catch (const std::exception& error) {
    problem(error.what());
    return false;
  }
}

void Unpacker::onComplete() {
  if (inspect([this] { validator_.end(); })) end(End::COMPLETE, "");
}

void Unpacker::onEntry(ArchiveEntry& entry) {
  if (!running_) return;
  // An archive may write only to its own folder. Otherwise it could overwrite the files of another pack.
  if (!entry.name.starts_with(part_)) return problem("the archive holds " + entry.name);
  if (entry.isFolder() || !inspect([&] { validator_.take(entry.name, entry.content); })) return;
  // Writing has its own `try`, because a failure here must end as NO_SPACE and not as PROBLEM.
  try {
    target_.resolve(entry.name).write(entry.content);
  } catch (const std::exception& error) {
    return end(End::NO_SPACE, error.what());
  }
  written(entry.count);
}

void Unpacker::end(End how, const std::string& text) {
  // Clearing the flag first makes a later or nested call return here, even one that `close` might
  // cause.
  if (!std::exchange(running_, false)) return;
  reader_.close();
  if (how != End::COMPLETE) Utils::log("ARCHIVE PROBLEM " + text);
  done(how, text);
}

}  // namespace mob
