using System.Numerics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>Each new star flies from its counter into the town and wakes a place there. Nothing else waits for it.</summary>
sealed class StarsAtWork(Town town, MetaHudPanel hud, Canvas screen) : Component
{
    /// <summary>More at once, as after a restored backup, would keep the player waiting.</summary>
    const int MostInFlight = 3;

    const double BeforeFlight = .25, FlightSeconds = .8, AfterWaking = .5;
    const float StarSize = 74, Growth = 1.1f, Arc = 170, HeightOverGround = .6f, FromEdge = 90;

    readonly MetaStateModel state = MetaContainer.MetaStateModel;
    readonly MetaInventory inventory = MainContainer.MetaInventory;
    NextPlaceBubble? bubble;

    int Waiting => town.NextPlace == null ? 0 : inventory.CurrentStar - town.Stars;
    bool IsMapSeen => hud.IsShown && MetaContainer.MetaGameController!.IsMapSeen;

    protected override void Started()
    {
        hud.StarsTapped += ShowNextPlace;
        Begin(SendNewStars());
    }

    IEnumerator<Wait> SendNewStars()
    {
        while (true)
        {
            yield return Wait.Until(() => Waiting > 0);
            using var greetingsWait = state.PopupWrapperLockers.Hold(this);
            yield return Wait.Until(() => IsMapSeen);
            while (Waiting > MostInFlight) Wake();
            yield return Wait.Seconds(BeforeFlight);
            yield return Wait.For(Send());
        }
    }

    void Wake()
    {
        town.WakeNextPlace();
        state.StarsSeen = town.Stars;
    }

    IEnumerator<Wait> Send()
    {
        bubble.Living()?.Close();
        Vector3 from = screen.Object.ToLocal(hud.Stars.Icon.Object.WorldPosition), to = OnScreen(town.NextPlace!);
        var star = new SceneObject("star", screen.Object) { Position = from };
        star.Add(new Sprite(Run.Get<Pictures>().Of("star")) { Pivot = new(.5f), Size = new(StarSize) });
        hud.Stars.Bump();
        PlindoAudio.Play(AudioLibrary.DESIRE);
        yield return Wait.For(star.Value(0, 1, FlightSeconds, t =>
        {
            float share = (float)t, rise = 4 * share * (1 - share);
            star.Position = Vector3.Lerp(from, to, share) + new Vector3(0, Arc * rise, 0);
            star.Scale = Vector3.One * (1 + Growth * rise);
            star.Angle = -360 * share;
        }).With(Ease.InOutSine));
        star.Destroy();
        screen.Object.Throw("stars", to);
        screen.Object.Throw("petals", to);
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET, rise: 3);
        Wake();
        yield return Wait.Seconds(AfterWaking);
    }

    /// <summary>Some places show no more than their roofs at the lower edge.</summary>
    Vector3 OnScreen(TownPlace place)
    {
        var at = screen.Object.ToLocal(town.Object.ToWorld(Town.ToWorld(place.X, place.Y, HeightOverGround)));
        var edge = screen.Size / 2 - new Vector2(FromEdge);
        return new(Math.Clamp(at.X, -edge.X, edge.X), Math.Clamp(at.Y, -edge.Y, edge.Y), 0);
    }

    void ShowNextPlace()
    {
        bubble.Living()?.Close();
        town.NodNextPlace();
        bubble = screen.Open(town.NextPlace is { } place
            ? new NextPlaceBubble(() => LocalizationTerms.Meta.Town.NextStar, OnScreen(place))
            : new NextPlaceBubble(() => LocalizationTerms.Meta.Town.AllAwake, default));
    }
}
