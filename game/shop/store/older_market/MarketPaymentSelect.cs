using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>
/// Asks the player whether to pay in the game or in the browser. The answer changes nothing: <see cref="PurchaseHandler"/> chooses the
/// gateway.
/// </summary>
public class MarketPaymentSelect : BasePopup
{
    public const string Path = "popups/market-select";

    Action? onSelectMarket;

    public void SetOnSelected(Action onSelect) => onSelectMarket = onSelect;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Shop.Choice.Title, CloseSelf, Row(Theme.Gap,
        Choice("pay-terminal", LocalizationTerms.Shop.Choice.InGame, "hilla", isMain: true),
        Choice("pay-web", LocalizationTerms.Shop.Choice.Browser, "zarin", isMain: false))).Wide(860);

    Component Choice(string picture, string words, string name, bool isMain) => Column(Theme.Inner, Icon(picture),
        Button(Text(words).OneLine(), () => Select(isMain), ButtonLook.Secondary).Pad(20, 0).Size(324, 96).Named(name)).Inset().Pad(20, 20);

    /// <summary>Closes the dialog without an animation.</summary>
    public override void CloseSelf()
    {
        CloseAtOnce();
        PlayCloseSFX();
    }

    protected virtual void Select(bool isMain)
    {
        CloseSelf();
        onSelectMarket?.Invoke();
    }
}

/// <summary>The older version of the dialog. It also stores the answer in <see cref="BaseMarket.IsMainMarket"/>.</summary>
public sealed class SelectPaymentPopup : MarketPaymentSelect
{
    public new const string Path = "popups/select-payment";

    protected override void Select(bool isMain)
    {
        Run.Get<BaseMarket>().IsMainMarket = isMain;
        base.Select(isMain);
    }
}
