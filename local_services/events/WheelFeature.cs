namespace Wemble.LocalServices;

/// <summary>Every third week the lucky wheel has festive pictures.</summary>
sealed class WheelFeature : Feature
{
    public override CalendarEvent[] Events =>
        [new("LuckyWheel_LiveOps", (world, moment) => world.Calendar.Every(moment, cycleDays: 21, offset: 0, days: 7))];
}
