using System.Numerics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Meta;

/// <summary>
/// A sign shows where the next star will go. Each new one flies there from its counter and wakes the place; then the sign moves on.
/// The player need not wait for any of it.
/// </summary>
sealed class StarsAtWork(Town town, MetaHudPanel hud, Canvas screen, MapCamera camera) : Component
{
    /// <summary>More at once, as after a restored backup, would keep the player waiting.</summary>
    const int MostInFlight = 3;

    const double BeforeFlight = .35, FlightSeconds = .8, AdmireSeconds = 2.5, ReadSeconds = 3;
    const float StarSize = 74, Growth = 1.1f, Arc = 170, Ground = .6f, OverThings = 1.25f;

    readonly MetaStateModel state = MetaContainer.MetaStateModel;
    readonly MetaInventory inventory = MainContainer.MetaInventory;
    PlaceSign? sign;
    bool isAtWork;

    int Waiting => town.NextPlace == null ? 0 : inventory.CurrentStar - town.Stars;
    bool IsMapSeen => hud.IsShown && MetaContainer.MetaGameController!.IsMapSeen;

    protected override void Started()
    {
        hud.StarsTapped += ExplainStars;
        PointToNextPlace();
        camera.Arrive();
        Begin(SendNewStars());
    }

    protected override void Frame() => sign?.Show(IsMapSeen && MetaContainer.MetaHudTutorialModel is not { ShownTutorial: true });

    void PointToNextPlace()
    {
        sign?.Leave();
        sign = null;
        camera.Keeps = town.NextPlace is { } next ? InWorld(next, OverThings) : null;
        if (town.NextPlace is not { } place) return;
        sign = screen.Open(new PlaceSign(place, () => OnScreen(place, OverThings), ExplainStars));
        if (inventory.CurrentStar == 0) sign.Say(PlaceSign.Says.HowToWin);
    }

    IEnumerator<Wait> SendNewStars()
    {
        while (true)
        {
            yield return Wait.Until(() => Waiting > 0);
            using var greetingsWait = state.PopupWrapperLockers.Hold(this);
            yield return Wait.Until(() => IsMapSeen);
            isAtWork = true;
            if (Waiting > MostInFlight) CatchUp();
            yield return Wait.Seconds(BeforeFlight);
            yield return Wait.For(Send());
            yield return Wait.Seconds(AdmireSeconds);
            PointToNextPlace();
            isAtWork = false;
        }
    }

    void CatchUp()
    {
        while (Waiting > MostInFlight) Wake();
        PointToNextPlace();
    }

    void Wake()
    {
        town.WakeNextPlace();
        state.StarsSeen = town.Stars;
    }

    IEnumerator<Wait> Send()
    {
        if (town.NextPlace is not { } place) yield break;
        var from = screen.Object.ToLocal(hud.Stars.Icon.Object.WorldPosition);
        var star = new SceneObject("star", screen.Object) { Position = from };
        star.Add(new Sprite(Run.Get<Pictures>().Of("star")) { Pivot = new(.5f), Size = new(StarSize) });
        hud.Stars.Bump();
        PlindoAudio.Play(AudioLibrary.DESIRE);
        yield return Wait.For(star.Value(0, 1, FlightSeconds, t =>
        {
            float share = (float)t, rise = 4 * share * (1 - share);
            star.Position = Vector3.Lerp(from, OnScreen(place, Ground), share) + new Vector3(0, Arc * rise, 0);
            star.Scale = Vector3.One * (1 + Growth * rise);
            star.Angle = -360 * share;
        }).With(Ease.InOutSine));
        star.Destroy();
        screen.Object.Throw("stars", OnScreen(place, Ground));
        screen.Object.Throw("petals", OnScreen(place, Ground));
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET, rise: 3);
        Wake();
        sign!.Say(PlaceSign.Says.Done);
    }

    Vector3 InWorld(TownPlace place, float height) => town.Object.ToWorld(Town.ToWorld(place.X, place.Y, height));
    Vector3 OnScreen(TownPlace place, float height) => screen.Object.ToLocal(InWorld(place, height)) with { Z = 0 };

    void ExplainStars()
    {
        PlindoAudio.Play(AudioLibrary.BUBBLE);
        hud.Stars.Bump();
        if (isAtWork) return;
        if (sign == null)
        {
            screen.Open(new AllAwake());
            return;
        }
        town.NodNextPlace();
        var asked = sign;
        asked.Say(PlaceSign.Says.HowToWin);
        asked.Object.StopMotion(this);
        asked.Object.Later(ReadSeconds, () => { if (!isAtWork) asked.Say(PlaceSign.Says.Next); }).Named(this);
    }

    sealed class AllAwake : View
    {
        protected override Component Build() => Layers(Kit.Bubble(LocalizationTerms.Meta.Town.AllAwake, Tail.Up).At(0, 0, Theme.Margin, 140)).Fill();

        protected override void Started()
        {
            Object.Add(new Tip()).Show();
            Object.Later(ReadSeconds, Close);
        }
    }
}
