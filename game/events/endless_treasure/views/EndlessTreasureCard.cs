using System.Numerics;
using SkiaSharp;
using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>A little carpet with its rewards in the medallion; veiled and locked until it is in front.</summary>
sealed class EndlessTreasureCard(Treasure treasure, Action<EndlessTreasureCard> tapped) : View
{
    const float Width = 380, Height = 580, Veil = .19f, MedallionUp = -74;

    TreasureRewards rewards = null!;
    Sprite carpet = null!, padlock = null!;
    Component button = null!, accepted = null!;
    Plate veil = null!;
    int place;

    public Treasure Treasure => treasure;

    /// <summary>Of a card that is taken. What has not floated up when the card goes is credited then.</summary>
    public Debt? Debt { get; set; }

    static SKColor ColourAt(int place) => new(place switch { 0 => 0xFFF8434F, 1 => 0xFF2CC0BB, _ => 0xFF9A5DF0 });

    public void Appear(int at, Vector2 offset, float scale) => (place, this.Seat().Offset, Object.Scale, Object.Active) = (at, offset, new(scale), true);

    protected override Component Build()
    {
        carpet = Icon("treasure-card");
        carpet.Tint = ColourAt(place);
        button = (treasure.IsFree ? Button(LocalizationTerms.General.Utils.Free, Tap) : Prices.Button(treasure.Sku, treasure.Price, Tap))
            .Pad(20, 0).Size(264, 96).At(.5f, 1, 0, -72).Named("locked");
        accepted = Tick(120).At(.5f, 1, 0, -60);
        accepted.Object.Active = false;
        veil = Plate(SKColors.Black, 10).Size(Width - 24, Height - 64);
        veil.Alpha = Veil;
        rewards = Part("rewards", new TreasureRewards(treasure.Rewards)).At(.5f, .5f, 0, MedallionUp);
        var card = Layers(carpet, Icon("treasure-frame"), button, accepted, rewards, veil, padlock = Icon("lock", 104).At(.5f, 0, 0, -14)).Size(Width, Height);
        if (place == 0) Shine();
        return card;
    }

    void Tap() => tapped(this);

    /// <summary>It is in front, and can be taken.</summary>
    public void Shine()
    {
        veil.Object.Active = padlock.Object.Active = false;
        button.Named(treasure.IsFree ? "take" : "buy");
        Inside.ScaleTo(1.03f, 1.1).With(Ease.InOutSine).Loop(-1, yoyo: true);
    }

    /// <summary>It was tapped before its turn.</summary>
    public void RattleLock()
    {
        padlock.Object.StopMotion(complete: true);
        padlock.Object.Punch(new(.35f, .35f, 0), .4, swings: 4);
    }

    public void GiveCardRewards()
    {
        button.Object.Throw("stars");
        rewards.SpawnRewards(Debt!);
    }

    public void Leave()
    {
        button.Object.ScaleTo(.01f, 1).With(Ease.InBack);
        Object.Later(.9, () =>
        {
            (button.Object.Active, accepted.Object.Active, accepted.Object.Scale) = (false, true, new(.1f));
            accepted.Object.ScaleTo(1, .6).With(Ease.OutBack);
        });
        Object.ScaleTo(.01f, 1).With(Ease.InBack).After(2).OnEnd(() => Inside.Active = false);
    }

    public Tween TakeColour(int at, double seconds)
    {
        var (from, to) = (ColourAt(place), ColourAt(at));
        place = at;
        static byte Mix(byte a, byte b, double share) => (byte)(a + (b - a) * share);
        return Object.Value(0, 1, seconds, share => carpet.Tint = new(Mix(from.Red, to.Red, share), Mix(from.Green, to.Green, share), Mix(from.Blue, to.Blue, share)));
    }

    /// <param name="screen">The lock springs open and falls out of this, while the card moves on.</param>
    public void Unlock(SceneObject screen)
    {
        TakeColour(0, 4);
        Object.Value(Veil, 0, 1, alpha => veil.Alpha = (float)alpha);
        padlock.Object.StopMotion(complete: true);
        padlock.Object.ScaleTo(new Vector3(.7f, 1.3f, 1), .8);
        Object.Later(1, () => DropLock(screen));
    }

    void DropLock(SceneObject screen)
    {
        padlock.Object.Active = false;
        var loose = new SceneObject("lock", screen) { WorldPosition = padlock.Object.WorldPosition, Scale = padlock.Object.Scale };
        var sprite = loose.Add(new Sprite(padlock.Picture!) { Size = padlock.Seat().Size, Layer = 1 });
        loose.Sequence()
            .At(0, loose.ScaleTo(new Vector3(1.3f, .7f, 1), .7))
            .At(.7, () =>
            {
                sprite.Picture = Run.Get<Pictures>().Of("lock-open");
                PlindoAudio.Play(AudioLibrary.ENDLESS_BIG_ITEM);
            })
            .At(.7, loose.ScaleTo(1, .1))
            .At(.7, loose.Jump(loose.Position + new Vector3(120, -1200, 0), height: 520, times: 1, 2).With(Ease.InSine))
            .At(.7, loose.TurnTo(180, 2))
            .OnEnd(loose.Destroy);
    }

    protected override void Destroyed() => Debt?.CreditAll();
}
