using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Gifts;

/// <summary>Offers one more heart for a visit to the game's page, until that was made. It waits until its dialog exists.</summary>
public sealed class InstaHeartIconView : View
{
    public const string PopupPath = "popups/insta-heart";

    static bool IsDue => InstaHeartConfig.Current is { IsActive: true } config && config.StartLevel < MainContainer.MetaInventory.LastLevel
        && !InstaHeartPref.VisitedInstaOnce && Run.Current.Get<Templates>().Has(PopupPath);

    public static Component? MakeWhenDue() => IsDue ? Part("social", new InstaHeartIconView()) : null;

    /// <summary>For other ways to the game's page: they earn the heart too.</summary>
    public static bool ShowPopupWhenDue()
    {
        if (!IsDue) return false;
        ShowInstaPopup();
        return true;
    }

    protected override Component Build() => Kit.IconButton("heart", ShowInstaPopup, ButtonLook.Slot, size: 110).Named("extra-heart");

    static void ShowInstaPopup() => MainContainer.PopupManager.ShowDialog<BasePopup>(PopupPath).OnClose =
        () => Run.Current.Root.FindBelow<InstaHeartIconView>()?.Object.Active = !InstaHeartPref.VisitedInstaOnce;
}

/// <summary>content/data/InstaHeart/.</summary>
public sealed class InstaHeartConfig
{
    public required bool IsActive { get; set; }
    public required int StartLevel { get; set; }

    public static InstaHeartConfig Current => LocalizationUtil.LoadConfigsBasedOnGameID<InstaHeartConfig>("InstaHeart/")[0];
}
