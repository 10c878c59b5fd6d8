using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>The badge and the button that the big prizes of both passes show.</summary>
static class BigPrizeSigns
{
    /// <summary>The number of big prizes that wait for the player. Null if there are none.</summary>
    public static Component? CountBadge(int count)
    {
        if (count == 0) return null;
        return Layers(WhiteText($"X{Digits(count)}", 38, default)).Pad(14, 0, 14, 4).Size(76, 76).On("badge-red");
    }

    /// <summary>The button that claims the prize. Without the premium track it opens the dialog that sells the track.</summary>
    public static Button MakeButton(bool isPremium, int prizeCount, Action unlock, Action claim)
    {
        if (!isPremium) return Button(LocalizationTerms.Meta.Pass.Unlock, unlock, ButtonLook.Gold).Named("unlock");
        var button = Button(LocalizationTerms.General.Utils.Claim, claim).Named("claim mega prize");
        button.Usable = prizeCount > 0;
        return button;
    }
}
