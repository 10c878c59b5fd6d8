using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Gifts;

/// <summary>Offers one more heart for a visit to the game's page, until that was made. It waits until its dialog exists.</summary>
public sealed class InstaHeartIconView : View
{
    public const string PopupPath = "popups/insta-heart";

    public static Component? MakeWhenDue() =>
        InstaHeartConfig.Current is { IsActive: true } config && config.StartLevel < MainContainer.MetaInventory.LastLevel
        && !InstaHeartPref.VisitedInstaOnce && Run.Current.Get<Templates>().Has(PopupPath)
            ? Part("social", new InstaHeartIconView()) : null;

    protected override Component Build() => Kit.IconButton("heart", ShowInstaPopup, ButtonLook.Slot, size: 110).Named("extra-heart");

    void ShowInstaPopup() => MainContainer.PopupManager.ShowDialog<BasePopup>(PopupPath).OnClose = () => Object.Active = !InstaHeartPref.VisitedInstaOnce;
}

/// <summary>content/data/InstaHeart/.</summary>
public sealed class InstaHeartConfig
{
    public required bool IsActive { get; set; }
    public required int StartLevel { get; set; }

    public static InstaHeartConfig Current => LocalizationUtil.LoadConfigsBasedOnGameID<InstaHeartConfig>("InstaHeart/")[0];
}
