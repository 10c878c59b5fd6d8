using static Wemble.Host.Parts;

namespace Wemble.Clan;

/// <summary>Shows a team's badge: a coloured background, the logo and a rim.</summary>
sealed class TeamAvatarImage(Sprite background, Sprite logo) : Component
{
    Func<TeamBadge>? source;
    TeamBadge? shown;

    public static TeamAvatarImage Make(float size)
    {
        Sprite background = Icon("crest-ground", size);
        Sprite logo = Icon("crest-star", size);
        return Part("badge", new TeamAvatarImage(background, logo)).Size(size, size).Holding(background, logo, Icon("crest-rim", size));
    }

    /// <summary>Always shows the badge that this function returns. When it changes, the picture wobbles.</summary>
    public TeamAvatarImage Follows(Func<TeamBadge> badge)
    {
        source = badge;
        return Show(badge());
    }

    public TeamAvatarImage Show(TeamBadge badge)
    {
        shown = badge;
        background.Tint = badge.Colour;
        logo.Picture = ClanParts.Picture(badge.Logo);
        return this;
    }

    protected override void LateFrame()
    {
        if (source?.Invoke() is not { } badge || badge == shown) return;
        Show(badge);
        Object.StopMotion();
        Object.Animate(0, 1, .45, progress => Object.Angle = (float)(Math.Sin(progress * Math.PI * 3) * (1 - progress) * 12))
            .With(Ease.Linear);
    }
}
