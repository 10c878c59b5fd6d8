using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Tournaments;

/// <summary>Rewards that the player has won, but not unpacked in the gift dialog yet.</summary>
/// <param name="Rewards">They are saved. If the game closes before they are unpacked, the player gets them at the next start.</param>
/// <param name="Box">The colour of the gift box in the dialog.</param>
public sealed record Present(Debt Rewards, string Box)
{
    /// <summary>Opens one gift dialog after another, then runs the given action.</summary>
    public static void ShowAll(IReadOnlyList<Present> presents, Action? onAllShown = null)
    {
        if (presents.Count == 0)
        {
            onAllShown?.Invoke();
            return;
        }
        GiftUnpackerPopup.Show(presents[0].Rewards, RequestNext, skin: presents[0].Box);

        // The next present opens before any dialogs that already wait.
        void RequestNext() => MainContainer.PopupManager.RequestPopupForced(() => ShowAll([.. presents.Skip(1)], onAllShown));
    }

    /// <summary>Saves the rewards as won, so that they can't get lost before the player unpacks them.</summary>
    /// <returns>One present, or an empty list if there are no rewards.</returns>
    public static IEnumerable<Present> CreateAndSave(string source, IReadOnlyList<RewardItem>? rewards, string box = "yellow")
    {
        if (rewards == null || rewards.Count == 0) return [];
        var debt = MainContainer.OwedRewards.Owe(new("Misc", source), rewards);
        return [new(debt, GiftBoxSpriteContainer.FindByKey(box).SkinName)];
    }
}
