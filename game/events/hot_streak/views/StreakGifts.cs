using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Events;

/// <summary>Pictures of the free boosters that the player has now because of the hot streak.</summary>
static class StreakGifts
{
    const double SecondsBetween = .15;

    public static int Count => HotStreakLogic.Boosters.Length;

    /// <summary>The boosters stand side by side and pop up one after the other.</summary>
    public static Component Make(float size)
    {
        var pictures = HotStreakLogic.Boosters.Select(booster => Icon(Run.Current.Get<SpriteContainer>().GetSpriteByType(booster), size));
        return Row(size * .2f, pictures.PopInTurn(SecondsBetween, SecondsBetween));
    }
}
