namespace Wemble.AdsAnalytics;

/// <summary>A sponsor's surface was seen, or its link opened.</summary>
public abstract class SponsorEvent(string surface, bool isClick)
    : AdjustEvent<SponsorEventRequirement>($"SponsorEventConfig/Sponsor{surface}{(isClick ? "Click" : "View")}EventConfig")
{
    protected override void Fill(AdjustEventData data, SponsorEventRequirement sponsor, AdjustEventConfig config)
    {
        data.ActivityName = config.activityName;
        data.PageType = config.rewarded ? "rewarded" : "non_rewarded";
        data.PageNumber = $"{sponsor.LiveOpsId}";
        (data.PageName, data.PageSource) = isClick ? (null, "linkable") : ("view", "non_linkable");
    }
}

public sealed class SponsorTaskBarViewEvent() : SponsorEvent("TaskBar", isClick: false);
public sealed class SponsorLetterViewEvent() : SponsorEvent("Letter", isClick: false);
public sealed class SponsorHudViewEvent() : SponsorEvent("Hud", isClick: false);
public sealed class SponsorTaskBarClickEvent() : SponsorEvent("TaskBar", isClick: true);
public sealed class SponsorLetterClickEvent() : SponsorEvent("Letter", isClick: true);
public sealed class SponsorHudClickEvent() : SponsorEvent("Hud", isClick: true);
public sealed class SponsorBillboardClickEvent() : SponsorEvent("Billboard", isClick: true);
