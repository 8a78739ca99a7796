/*
 * Draws one column of a game's marathon tasks: a framed plate with the picture and a row for each
 * task, laid out for a narrow or a wide column. The task list must not be empty, since the picture
 * and the tap's target both come from its first entry. Tasks and results are held as plain
 * pointers, so their owner must keep them alive until the column has been drawn.
 */
#include "varlo/hud/missions/marathon/task_column.h"

#include <algorithm>

#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/icon_names.h"
#include "varlo/components/lettering.h"
#include "varlo/components/mission_helper.h"

namespace varlo {

void MarathonTaskComp::draww() {
  addObject(RoundQuad::drawRoundQuad(width_, HEIGHT, 20, 0xE6A031));
  addObject(RoundQuad::drawRoundQuad(width_ - 8, HEIGHT - 8, 16, 0x264D9E), {{X, 4}, {Y, 4}});

  // When this is the only game with tasks, its column is wide, and the picture is beside the tasks instead of
  // above them.
  bool wide = width_ > 2 * HEIGHT;
  double width = width_;
  drawPicture(wide ? Rectangle{14, 14, 310, HEIGHT - 28} : Rectangle{10, 10, width - 20, 96});
  // Three rows fill the height of 272: narrow ones start at 110, 162 and 214 and end at 262, wide
  // ones start at 14, 98 and 182 and end at 258.
  Rectangle row = wide ? Rectangle{336, 14, width - 350, 76} : Rectangle{10, 110, width - 20, 48};
  for (const auto* task : tasks_) {
    drawTask(*task, row);
    row.y += row.height + (wide ? 8 : 4);
  }

  // The column gets its listener and is enabled only if the game is found.
  if (auto game = MissionHelper::ME->getGame(tasks_.front()->category)) {
    CLICK.listen({this, [game] { MissionHelper::ME->goToGamee(game); }});
    enable();
  }
}

void MarathonTaskComp::drawPicture(const Rectangle& box) {
  auto picture =
      addImage(VarloIconNames::getGameIconName(tasks_.front()->category).value_or("selo_maratona"),
               {{SMOOTHING, "trilinear"}}, Lettering::around(box.x + box.width / 2, box.y + box.height / 2));
  picture->scale(std::min(box.width / picture->width(), box.height / picture->height()));
}

void MarathonTaskComp::drawTask(const MarathonTask& task, const Rectangle& box) {
  int height = static_cast<int>(box.height), width = static_cast<int>(box.width);
  // Sizes follow the row's height in integer steps: a height of 48 gives a figure column of 52 and
  // a font size of 20.
  int figure = height * 11 / 10, size = height * 2 / 5 + 1;
  auto row = addComp({{X, box.x}, {Y, box.y}});
  row->addObject(RoundQuad::drawRoundQuad(width, height, 10, 0x142250));
  row->addText(width - 2 * figure - 12, height, task.description(), Fonts::PTSANS_BOLD,
               Lettering::lines(size - 2), {{H_ALIGN, "left"}, {X, 10}});
  row->addText(figure, height, "x" + std::to_string(team_ ? team_->count(task.taskId) : 0),
               Fonts::PTSANS_BOLD, Lettering::line(size, {0x9ADBFE, 0}), {{X, width - 2 * figure - 2}});
  row->addText(figure, height * 3 / 5, std::to_string(task.points), Fonts::PTSANS_BOLD,
               Lettering::line(size + 2, {0xF8C62F, 0}), {{X, width - figure - 4}, {Y, 2}});
  row->addText(figure, height * 2 / 5, "PTS", Fonts::PTSANS_BOLD, Lettering::line(size * 0.6, {0xF8C62F, 0}),
               {{X, width - figure - 4}, {Y, height * 0.54}});
}

}  // namespace varlo
