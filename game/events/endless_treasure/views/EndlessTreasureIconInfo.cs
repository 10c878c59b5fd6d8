using Wemble.Meta;

namespace Wemble.Events;

/// <summary>The treasure's icon on the map, with the time left. It grows and shrinks slowly while cards are left.</summary>
sealed class EndlessTreasureIconInfo : MapIcon
{
    const float PulseSize = .04f;

    readonly EndlessTreasureLogic treasure;

    public EndlessTreasureIconInfo(EndlessTreasureLogic treasure) : base("map-treasure", Open)
    {
        this.treasure = treasure;
        IsThere = () => treasure.IsShown;
        UpperText = UpdateTimeRemaining;
    }

    string UpdateTimeRemaining()
    {
        if (treasure.IsShown) treasure.BeginNextPeriodIfOver();  // a period can end while the map is open
        return TimeUtil.PresentTimeWithDayOrTime(treasure.TimeLeft);
    }

    protected override void Frame()
    {
        base.Frame();
        if (treasure.IsTreasuresFinished) return;
        PictureComponent?.Object.Scale = new(1 + PulseSize * (float)Math.Sin(Clock.Time * Math.PI / 2));
    }

    static void Open() => MainContainer.PopupManager.RequestDialog<EndlessTreasurePopup>(EndlessTreasurePopup.Path);
}
