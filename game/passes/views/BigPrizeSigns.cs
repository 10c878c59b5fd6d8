using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>What both passes' big prizes have on them.</summary>
static class BigPrizeSigns
{
    /// <summary>How many wait; null for none.</summary>
    public static Component? Stack(int count) =>
        count == 0 ? null : Layers(WhiteText(Times(count), 38, default)).Pad(6, 0, 6, 4).Size(76, 76).On("badge-red");

    /// <summary>The one button: it claims, or leads to the paid track.</summary>
    public static Button Way(bool isPremium, int stack, Action unlock, Action claim)
    {
        if (!isPremium) return Button(LocalizationTerms.Meta.Pass.Unlock, unlock, ButtonLook.Gold).Named("unlock");
        var button = Button(LocalizationTerms.General.Utils.Claim, claim).Named("claim mega prize");
        button.Usable = stack > 0;
        return button;
    }
}
