using System.Numerics;
using SkiaSharp;
using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// A card of the treasure, which looks like a small carpet. All cards except the first one are slightly dark and have a padlock. The colour
/// depends on the card's place in the row.
/// </summary>
sealed class EndlessTreasureCard(Treasure treasure, Action<EndlessTreasureCard> tapped) : View
{
    const float Width = 380, Height = 580, VeilAlpha = .19f, RewardsY = -74;

    TreasureRewards rewards = null!;
    Sprite carpet = null!, padlock = null!;
    Component button = null!, takenTick = null!;

    /// <summary>The dark layer over a locked card.</summary>
    Plate veil = null!;

    /// <summary>The card's place in the row. 0 is the first one, which the player can take.</summary>
    int place;

    public Treasure Treasure => treasure;

    /// <summary>
    /// The card's rewards. Null until the player takes the card. Rewards that aren't credited when the card disappears are credited then.
    /// </summary>
    public Debt? Debt { get; set; }

    static SKColor ColourAt(int place) => new(place switch { 0 => 0xFFF8434F, 1 => 0xFF2CC0BB, _ => 0xFF9A5DF0 });

    /// <summary>Shows the card, which was hidden until now. Build runs after this, when the card's place is known.</summary>
    public void Appear(int atPlace, Vector2 offset, float scale)
    {
        place = atPlace;
        this.Layout().Offset = offset;
        Object.Scale = new(scale);
        Object.Active = true;
    }

    protected override Component Build()
    {
        carpet = Icon("treasure-card");
        carpet.Tint = ColourAt(place);
        button = (treasure.IsFree ? Button(LocalizationTerms.General.Utils.Free, Tap) : Prices.Button(treasure.Sku, treasure.Price, Tap))
            .Pad(20, 0).Size(264, 96).At(.5f, 1, 0, -72).Named("locked");
        takenTick = Tick(120).At(.5f, 1, 0, -60);
        takenTick.Object.Active = false;
        veil = Plate(SKColors.Black, 10).Size(Width - 24, Height - 64);
        veil.Alpha = VeilAlpha;
        rewards = Part("rewards", new TreasureRewards(treasure.Rewards)).At(.5f, .5f, 0, RewardsY);
        padlock = Icon("lock", 104).At(.5f, 0, 0, -14);
        var card = Layers(carpet, Icon("treasure-frame"), button, takenTick, rewards, veil, padlock).Size(Width, Height);
        if (place == 0) ShowAsUnlocked();
        return card;
    }

    void Tap() => tapped(this);

    /// <summary>Called when the card is the first one in the row, so that the player can take it.</summary>
    public void ShowAsUnlocked()
    {
        veil.Object.Active = false;
        padlock.Object.Active = false;
        button.Named(treasure.IsFree ? "take" : "buy");
        Inside.ScaleTo(1.03f, 1.1).With(Ease.InOutSine).Loop(-1, yoyo: true);
    }

    /// <summary>Called when the player taps a card that is still locked.</summary>
    public void RattleLock()
    {
        padlock.Object.StopMotion(complete: true);
        padlock.Object.Punch(new(.35f, .35f, 0), .4, swings: 4);
    }

    /// <summary>Credits the rewards and shows them.</summary>
    public void GiveCardRewards()
    {
        button.Object.StartBurst("stars");
        rewards.Credit(Debt!);
    }

    /// <summary>The animation of a card that was taken: a tick replaces the button, and then the card disappears.</summary>
    public void Leave()
    {
        button.Object.ScaleTo(.01f, 1).With(Ease.InBack);
        Object.Later(.9, () =>
        {
            button.Object.Active = false;
            takenTick.Object.Active = true;
            takenTick.Object.Scale = new(.1f);
            takenTick.Object.ScaleTo(1, .6).With(Ease.OutBack);
        });
        Object.ScaleTo(.01f, 1).With(Ease.InBack).After(2).OnEnd(() => Inside.Active = false);
    }

    /// <summary>Changes the card's colour slowly to the colour of its new place in the row.</summary>
    public Tween ChangeColour(int newPlace, double seconds)
    {
        var oldColour = ColourAt(place);
        var newColour = ColourAt(newPlace);
        place = newPlace;
        return Object.Animate(0, 1, seconds, share => carpet.Tint = new(
            Mix(oldColour.Red, newColour.Red, share),
            Mix(oldColour.Green, newColour.Green, share),
            Mix(oldColour.Blue, newColour.Blue, share)));

        static byte Mix(byte from, byte to, double share) => (byte)(from + (to - from) * share);
    }

    /// <summary>The animation of a card that becomes the first one: its padlock opens and falls down.</summary>
    /// <param name="screen">The parent of the falling padlock. It isn't the card, because the card moves meanwhile.</param>
    public void Unlock(SceneObject screen)
    {
        ChangeColour(newPlace: 0, seconds: 4);
        Object.Animate(VeilAlpha, 0, 1, alpha => veil.Alpha = (float)alpha);
        padlock.Object.StopMotion(complete: true);
        padlock.Object.ScaleTo(new Vector3(.7f, 1.3f, 1), .8);
        Object.Later(1, () => DropLock(screen));
    }

    void DropLock(SceneObject screen)
    {
        padlock.Object.Active = false;
        var fallingLock = new SceneObject("lock", screen) { WorldPosition = padlock.Object.WorldPosition, Scale = padlock.Object.Scale };
        var sprite = fallingLock.Add(new Sprite(padlock.Picture!) { Size = padlock.Layout().Size, Layer = 1 });
        var placeAbove = fallingLock.Position + new Vector3(60, 60, 0);
        var placeBelowScreen = fallingLock.Position + new Vector3(120, -1200, 0);

        // The lock is squashed until it opens. Then it flies up and falls down, two seconds each.
        const double openTime = .7, fallTime = openTime + 2;
        fallingLock.Sequence()
            .At(0, fallingLock.ScaleTo(new Vector3(1.3f, .7f, 1), seconds: openTime))
            .At(openTime, () =>
            {
                sprite.Picture = Run.Get<Pictures>().Of("lock-open");
                PlindoAudio.Play(AudioLibrary.ENDLESS_BIG_ITEM);
            })
            .At(openTime, fallingLock.ScaleTo(1, seconds: .1))
            .At(openTime, fallingLock.MoveTo(placeAbove, seconds: 2).With(Ease.OutCubic))
            .At(openTime, fallingLock.TurnTo(150, seconds: 2))
            .At(fallTime, fallingLock.MoveTo(placeBelowScreen, seconds: 2).With(Ease.InCubic))
            .At(fallTime, fallingLock.TurnTo(180, seconds: 2))
            .OnEnd(fallingLock.Destroy);
    }

    protected override void Destroyed() => Debt?.CreditAll();
}
