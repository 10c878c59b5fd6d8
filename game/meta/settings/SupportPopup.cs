using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Shows the support's mail address, which the player can copy.</summary>
public sealed class SupportPopup : MessagePopup
{
    public const string Path = "popups/support";

    protected override Component Build()
    {
        string email = MetaSettingData.Current.SupportEmail;
        return Panel(Look.Normal, LocalizationTerms.OlderSettings.Support, CloseSelf,
            Parts.Figure("mr-stamp", 340, "talk"),
            Message(email == "" ? LocalizationTerms.OlderSettings.NoAddress : LocalizationTerms.OlderSettings.WriteToUs),
            email == "" ? null : CopyLine(email, email, TextWidth));
    }
}
