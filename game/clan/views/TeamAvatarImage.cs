using static Wemble.Host.Parts;

namespace Wemble.Clan;

/// <summary>A team's badge: a tinted ground, the logo and a rim.</summary>
sealed class TeamAvatarImage(Sprite ground, Sprite logo) : Component
{
    Func<TeamBadge>? source;
    TeamBadge? shown;

    public static TeamAvatarImage Make(float size)
    {
        Sprite ground = Icon("crest-ground", size), logo = Icon("crest-star", size);
        return Part("badge", new TeamAvatarImage(ground, logo)).Size(size, size).Holding(ground, logo, Icon("crest-rim", size));
    }

    /// <summary>It wobbles whenever the badge changes.</summary>
    public TeamAvatarImage Follows(Func<TeamBadge> badge)
    {
        source = badge;
        Show(badge());
        return this;
    }

    public void Show(TeamBadge badge) => (shown, ground.Tint, logo.Picture) = (badge, badge.Colour, ClanParts.Picture(badge.Logo));

    protected override void LateFrame()
    {
        if (source?.Invoke() is not { } badge || badge == shown) return;
        Show(badge);
        Object.StopMotion();
        Object.Value(0, 1, .45, share => Object.Angle = (float)(Math.Sin(share * Math.PI * 3) * (1 - share) * 12)).With(Ease.Linear);
    }
}
