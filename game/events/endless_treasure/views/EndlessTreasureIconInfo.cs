using Wemble.Meta;

namespace Wemble.Events;

/// <summary>It breathes while cards are left, and begins the next period when it sees this one end.</summary>
sealed class EndlessTreasureIconInfo : MapIcon
{
    const float Breath = .04f;

    readonly EndlessTreasureLogic treasure;

    public EndlessTreasureIconInfo(EndlessTreasureLogic treasure) : base("map-treasure", Open)
    {
        this.treasure = treasure;
        IsThere = () => treasure.IsShown;
        Timer = UpdateTimeRemaining;
    }

    string UpdateTimeRemaining()
    {
        if (treasure.IsShown) treasure.RestartEndless();
        return TimeUtil.PresentTimeWithDayOrTime(treasure.TimeLeft);
    }

    protected override void Frame()
    {
        base.Frame();
        if (!treasure.IsTreasuresFinished) Picture?.Object.Scale = new(1 + Breath * (float)Math.Sin(Clock.Time * Math.PI / 2));
    }

    static void Open() => MainContainer.PopupManager.RequestDialog<EndlessTreasurePopup>(EndlessTreasurePopup.Path);
}
