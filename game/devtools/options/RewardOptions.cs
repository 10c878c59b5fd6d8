/*
 * Opens the reward popup with sample contents, to check its looks and its handling of rewards.
 * Each option builds a model, and Show opens the dialog and then hands it over. Models with
 * CommonRewards change the player's stock; the others only show a figure or picture.
 */
using System.ComponentModel;
using Wemble.Ui;
using static Wemble.Foundation.RewardType;

namespace Wemble.DevTools;

[Category("Reward Popup")]
sealed class RewardOptions(Run run)
{
    [Option("Shows an animated gift box with rewards. The player receives them.", OptionPlace.Map, ClosesPanel = true)]
    public void ShowSkeletonWithRewards() => Show(new()
    {
        Title = "Test Common rewards!", Figure = "gift-box", SkinName = "red", OnClickAnimation = "open",
        CommonRewards = [new(Coin, 250), new(Rocket, 14), new(Bomb, 14), new(InfiniteHeart, 16), new(InfinitePinwheel, 16)],
    });

    [Option("Shows a large animated figure without rewards.", OptionPlace.Map, ClosesPanel = true)]
    public void ShowSkeletonNoRewards() => Show(new() { Title = "Test!", Figure = "toranj", OnClickAnimation = "victory", Scale = 1.5f });

    [Option("Shows the cat of the season pass.", OptionPlace.Map, ClosesPanel = true)]
    public void ShowSkeletonCatSeasonPass() => Show(new() { Title = "Cat Test!", Figure = "season-cat" });

    /// <summary>
    /// The copy made by with keeps the title, scale and callback of Basket and adds only the
    /// rewards.
    /// </summary>
    [Option("Shows a picture with rewards. The player receives them.", OptionPlace.Map, ClosesPanel = true)]
    public void ShowSpriteWithRewards() => Show(Basket with { CommonRewards = [new(Coin, 250), new(Rocket, 14)] });

    [Option("Shows a picture without rewards.", OptionPlace.Map, ClosesPanel = true)]
    public void ShowSpriteNoRewards() => Show(Basket);

    /// <summary>
    /// Builds a new model at each read, so two popups never share one. The callback logs through
    /// run, which is why this can't be static.
    /// </summary>
    RewardControllerModel Basket => new()
    {
        Title = "Test Sprite", Picture = "yarn-basket", Scale = .5f, PostRewardCallback = () => run.Note("Post action called"),
    };

    /// <summary>
    /// The dialog must be open before it can be configured, because ShowDialog returns the popup
    /// that takes the model.
    /// </summary>
    static void Show(RewardControllerModel model) =>
        MainContainer.PopupManager.ShowDialog<RewardControllerPopup>(RewardControllerPopup.Path).ConfigPopup(model);
}
