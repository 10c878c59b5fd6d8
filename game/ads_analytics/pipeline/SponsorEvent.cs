namespace Wemble.AdsAnalytics;

/// <summary>Events about a sponsor's advert in the game: the player has seen it or has opened its link.</summary>
/// <param name="surface">The place in the game that shows the advert.</param>
public abstract class SponsorEvent(string surface, bool isClick)
    : AdjustEvent<SponsorEventRequirement>($"SponsorEventConfig/Sponsor{surface}{(isClick ? "Click" : "View")}EventConfig")
{
    protected override void SetOwnParameters(AdjustEventData data, SponsorEventRequirement sponsor, AdjustEventConfig config)
    {
        data.ActivityName = config.activityName;
        data.PageType = config.rewarded ? "rewarded" : "non_rewarded";
        data.PageNumber = $"{sponsor.LiveOpsId}";
        data.PageName = isClick ? null : "view";
        data.PageSource = isClick ? "linkable" : "non_linkable";
    }
}

public sealed class SponsorTaskBarViewEvent() : SponsorEvent("TaskBar", isClick: false);
public sealed class SponsorLetterViewEvent() : SponsorEvent("Letter", isClick: false);
public sealed class SponsorHudViewEvent() : SponsorEvent("Hud", isClick: false);
public sealed class SponsorTaskBarClickEvent() : SponsorEvent("TaskBar", isClick: true);
public sealed class SponsorLetterClickEvent() : SponsorEvent("Letter", isClick: true);
public sealed class SponsorHudClickEvent() : SponsorEvent("Hud", isClick: true);
public sealed class SponsorBillboardClickEvent() : SponsorEvent("Billboard", isClick: true);
