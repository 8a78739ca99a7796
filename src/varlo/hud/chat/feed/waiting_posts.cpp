#include "varlo/hud/chat/feed/waiting_posts.h"

#include <algorithm>

namespace varlo {

void WaitingPosts::add(int receipt, std::string text, Date local) {
  auto post = posts_.emplace_back(make<Post>());
  post->receipt = receipt;
  post->text = std::move(text);
  post->local = local;
}

bool WaitingPosts::settle(int receipt, bool delivered, double lastMessageTime) {
  auto found = std::ranges::find(posts_, receipt, &Post::receipt);
  if (found == posts_.end()) return false;
  if (delivered) {
    posts_.erase(found);
  } else {
    (*found)->failedAfter = lastMessageTime;
  }
  return true;
}

void WaitingPosts::arrived(const std::string& text, double time) {
  auto found = std::ranges::find_if(posts_, [&](const auto& post) {
    return post->failedAfter && *post->failedAfter < time && post->text == text;
  });
  if (found == posts_.end()) return;
  posts_.erase(found);
  // Two failed messages may have the same text. If one of them has arrived after all, the other must stay in
  // the chat as failed.
  for (const auto& post : posts_) {
    if (post->failedAfter && post->text == text) post->failedAfter = std::max(*post->failedAfter, time);
  }
}

void WaitingPosts::forget(const Post& post) {
  std::erase_if(posts_, [&](const auto& one) { return one.get() == &post; });
}

}  // namespace varlo
