/*
 * Fills the six places of one list of posts from models::drevoInfo and shows how long the player
 * must wait. The constructor subscribes to the events of its own list and then asks the server for
 * data. The answer goes into the model, whose event leads to updatePosts(); a change of the
 * waiting time alone leads to updateTime(). Taps open the details of a post or offer to end the
 * wait for gold.
 */
#include "features/arena/post_list_panel.h"

#include "core/events/arena.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "features/arena/arena_parts.h"
#include "features/arena/posts.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/figures/base_character.h"
#include "ui/kit/windows/alert.h"

PostListPanel::PostListPanel(int copyId) : BasePanel("drevoPanel"), copyId_(copyId), challengeCountDown_(at<Label>("time_label")) {
  using namespace GlobalEventType;
  bool gods = copyId == CopyId::SHENBANG;
  showArt("background", "outPic/drevo_bg.png");
  models::drevoInfo->addEventListener(gods ? scene_shenBangInfo : scene_moBangInfo, &PostListPanel::updatePosts, this);
  models::drevoInfo->addEventListener(gods ? scene_shenBangTime : scene_moBangTime, &PostListPanel::updateTime, this);
  CommonMessageAdder::sendDrevoInfo(copyId);
  onTap("speed_btn", [this] { offerCooldownReset(); }, Click::Silent);
  updateTime();
}

void PostListPanel::updatePosts() {
  // missions holds the posts of both lists, so the copyId of the table row decides which ones
  // belong here.
  for (auto& [id, post] : models::drevoInfo->missions)
    if (auto* job = allTemplates::drevoTemplate->getTemplate(id); job && job->copyId == copyId_) setMissionData(post, *job);
  updateTime();
}

void PostListPanel::setMissionData(const PostRecord& post, const DrevoTemplateInfo& job) {
  constexpr int SLOTS = 6;
  int number = missionNumberOf(job);
  // missionNumberOf() gives -1 if the mission is not found; the layout has no place for such a
  // post.
  if (number < 1 || number > SLOTS) return;
  std::string slot = formatText("role_item%s", number);
  showFrame(slot + "/titleImg", jobIcon(job));
  set(slot + "/jobLabel", job.name);
  set(slot + "/nameLabel", post.userId ? post.nick : guardianName(job));
  // This method runs again at each update, so the previous figure has to go before a new one is
  // put in.
  clearArea(at<Widget>(slot + "/figurePlace"));
  at<Widget>(slot + "/figurePlace").scale(post.userId ? 1.15f : 0.75f);  // the guardians' figures are much larger
  if (post.userId == 0) {
    showGuardian(*this, slot + "/figurePlace", job);
  } else {
    auto holder = make<FigurePlayerInfo>();
    holder->setCareer(post.career);
    holder->setPlayerStyleBin(post.look, false);
    holder->setIsHorse(false);
    auto& figure = put<BaseCharacter>(slot + "/figurePlace", holder->characterInfo);
    figure.y(FIGURE_FEET_Y);
    figure.show(DirectType::rightBottom);
  }
  // post is copied because its record in the model can be overwritten or cleared while the panel
  // is open. job refers to the row in the table.
  onTap(slot, [this, post, &job] { details_.open(post, job); }, Click::Silent);
}

void PostListPanel::updateTime() {
  int64_t secondsLeft = models::drevoInfo->secondsUntilChallenge(copyId_);
  showUsable("speed_btn", secondsLeft > 0);
  // When the countdown ends, it calls this method again, which then switches the button off.
  challengeCountDown_.showAndStart(secondsLeft, [this] { updateTime(); });
}

void PostListPanel::offerCooldownReset() {
  auto reset = [this] {
    // The purse is checked at the moment of consent. The wait itself changes when the server's
    // reply reaches DrevoInfo::resetTime().
    if (purse::check({PayType::GOLD, DvResetTime::PRICE})) CommonMessageAdder::sendDrevoResetTime(copyId_);
  };
  Alert::ask(*this, {.text = texts("ShenBangPanel.text1"), .noAlertKey = NoAlertUtils::CLEAR_DREVO_CD, .onOk = reset});
}
