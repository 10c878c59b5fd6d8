using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

sealed record ClanNotice(string Picture, string Plate, string Words) : IInboxElementData
{
    /// <summary>Without one, a wheel turns in its place.</summary>
    public (string Words, Action Tapped)? Button { get; init; }
}

/// <summary>A picture, a sentence and a button: the teams' banner, and the rows that stand in for the lives.</summary>
sealed class ClanNoticeInboxElement : InboxElement<ClanNotice>
{
    protected override Component Build() => Row(Theme.Gap,
        Icon(Data.Picture, 110),
        Speech(Data.Words).Sized(34).To(Side.Start).Grow(),
        Data.Button is var (words, tapped) ? Button(words, tapped, ButtonLook.Secondary).Size(270, 92) : Spinner(70))
        .Pad(28, 16, 28, 24).On(Data.Plate).Fill();
}
