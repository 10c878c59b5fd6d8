using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>The content of a <see cref="ClanNoticeInboxElement"/>.</summary>
/// <param name="Plate">The name of the picture behind the row.</param>
sealed record ClanNotice(string Picture, string Plate, string Text) : IInboxElementData
{
    /// <summary>Null: show a waiting sign instead.</summary>
    public (string Text, Action Tapped)? Button { get; init; }
}

/// <summary>A row in the inbox with a picture, a sentence, and a button or a waiting sign.</summary>
sealed class ClanNoticeInboxElement : InboxElement<ClanNotice>
{
    protected override Component Build() => Row(Theme.Gap,
        Icon(Data.Picture, 110),
        Speech(Data.Text).Sized(34).To(Side.Start).Grow(),
        Data.Button is var (text, tapped) ? Button(text, tapped, ButtonLook.Secondary).Size(270, 92) : Spinner(70))
        .Pad(28, 16, 28, 24).On(Data.Plate).Fill();
}
