using System.Numerics;
using Wemble.Inventory;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>The game's usual way to give something: a wrapped box, or the chest that was tapped, drops in, and a tap bursts it open.</summary>
public sealed class GiftUnpackerPopup : RewardDialog
{
    public const string Path = "popups/gift-unpacker";

    const float Height = 480, ChestHeight = 330, CosmeticSize = 420, SmallShare = .2f, Above = 220;
    const double WaitSeconds = .6, DropSeconds = 1, ShrinkSeconds = .3, GrowSeconds = 1, AfterTaskSeconds = .5, ChestSeconds = .45;

    string puppet = "gift-box", skin = "";
    Vector3? from;
    float firstShare = SmallShare;
    bool isOpenAlready;
    IStoryTask? cosmetic;
    Picture? chest;
    Component box = null!;
    Sprite? cosmeticPicture;
    Routine arrival = null!;

    protected override bool WrappingStays => cosmetic != null;
    protected override bool NeedsSecondTap => cosmetic == null;

    /// <summary>Right after the dialog was opened, in the frame that earned the rewards.</summary>
    /// <param name="onFinished">Called when it closes.</param>
    /// <param name="skin">The colour of the box; empty: blue. "gold_ball", "blue_ball" and "pink_ball" are the claw's.</param>
    /// <param name="from">The caller's own box, a picture or a figure: this one comes from its place, in its size and colour, and open if that is.</param>
    public void SetConfig(IEnumerable<RewardItem>? rewards, AnalyticsEventType eventType, Action? onFinished = null, string skin = "", Component? from = null)
    {
        RewardItem[] all = [.. rewards ?? []];
        Owe(all, SourceOf(eventType));
        Wrap(all, onFinished, skin, from);
    }

    /// <summary>For rewards that are owed already.</summary>
    public void SetConfig(Debt debt, Action? onFinished = null, string skin = "", Component? from = null)
    {
        Present(debt);
        Wrap(debt.Rewards, onFinished, skin, from);
    }

    /// <summary>The usual way to hand over what is owed.</summary>
    public static GiftUnpackerPopup Show(Debt debt, Action? onFinished = null, string skin = "", Component? from = null)
    {
        var dialog = MainContainer.PopupManager.ShowDialog<GiftUnpackerPopup>(Path);
        dialog.SetConfig(debt, onFinished, skin, from);
        return dialog;
    }

    void Wrap(IEnumerable<RewardItem> all, Action? onFinished, string skin, Component? from)
    {
        cosmetic = all.Where(reward => reward.Type == RewardType.Cosmetic).Select(Run.Get<Story>().TaskOf).FirstOrDefault();
        if (from is Figure figure) (puppet, isOpenAlready) = (figure.Puppet.Name, figure.Puppet.CurrentOn()?.Name is "open" or "opened");
        if (from is Sprite { Picture: { } picture } && !GiftBoxSpriteContainer.IsBox(picture)) chest = picture;
        bool isBall = skin.EndsWith("_ball", StringComparison.Ordinal);
        if (isBall) puppet = "claw-ball";
        Finished = onFinished;
        this.skin = isBall ? skin : SkinOf(from) ?? GiftBoxSpriteContainer.FindByKey(skin).SkinName;
        this.from = from?.Object.WorldPosition;
        if (from != null) firstShare = from.Seat().Size.Y / (chest == null ? Height : ChestHeight);
    }

    /// <summary>Told when the dialog is gone, in the order of asking.</summary>
    public void OnExit(Action action) => OnClose += action;

    static string? SkinOf(Component? box) => box switch
    {
        Figure figure => figure.Puppet.Skin,
        Sprite { Picture: { } picture } => GiftBoxSpriteContainer.FindBySprite(picture).SkinName,
        _ => null,
    };

    static RewardSource? SourceOf(AnalyticsEventType type) => type switch
    {
        AnalyticsEventType.VideoReward => new("VideoReward", "Default"),
        AnalyticsEventType.BeginnersLuck => new("BeginnersLuck", "BeginnersLuck"),
        AnalyticsEventType.Sunflower => new("Sunflower", "Sunflower"),
        _ => UsualSource(type),
    };

    protected override Component Wrapping()
    {
        box = chest == null ? Box() : Icon(chest, ChestHeight);
        cosmeticPicture = cosmetic == null ? null : Icon(cosmetic.TaskIcon, CosmeticSize);
        cosmeticPicture?.Object.Scale = default;
        return Layers(box, cosmeticPicture);
    }

    Figure Box()
    {
        var figure = Figure(puppet, Height, isOpenAlready ? "opened" : "idle");
        figure.Puppet.Skin = skin;
        return figure;
    }

    protected override void Started()
    {
        base.Started();
        arrival = Begin(Arrive());
    }

    /// <summary>Small at first, from where it stood or from above; it lands with a bounce.</summary>
    IEnumerator<Wait> Arrive()
    {
        box.Seat().Offset = from is { } place ? WayFrom(place, box) : new(0, -Above);
        box.Object.Scale = new(firstShare, firstShare, 1);
        yield return Wait.Seconds(WaitSeconds);
        box.Slide(Vector2.Zero, DropSeconds).With(Ease.OutBack);
        yield return Wait.For(box.Object.ScaleTo(1, DropSeconds).With(Ease.OutBack));
        if (box is not Figure figure) box.Object.Punch(new(.08f, .12f, 0), ChestSeconds, swings: 3);
        else if (!isOpenAlready) figure.Puppet.Play("tap");
    }

    /// <summary>The player can't wait.</summary>
    void LandNow()
    {
        arrival.Stop();
        box.Object.StopMotion();
        box.Seat().Offset = Vector2.Zero;
        box.Object.Scale = Vector3.One;
    }

    protected override IEnumerator<Wait> Unwrap()
    {
        LandNow();
        PlindoAudio.Play(AudioLibrary.GIFT_BOX);
        yield return Wait.For(box is Figure figure ? Burst(figure) : BurstChest());
        if (cosmeticPicture == null) yield break;
        box.Object.ScaleTo(0, ShrinkSeconds).With(Ease.InBack);
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        yield return Wait.For(cosmeticPicture.Object.ScaleTo(1, GrowSeconds).With(Ease.OutBack));
    }

    IEnumerator<Wait> Burst(Figure figure)
    {
        bool isOpen = isOpenAlready;
        if (isOpen) box.Object.Punch(new(.1f, -.1f, 0), ShrinkSeconds, swings: 2);
        else figure.Puppet.Play("open").OnEvent(name => isOpen |= name == "open");
        yield return Wait.Until(() => isOpen);
    }

    IEnumerator<Wait> BurstChest()
    {
        yield return Wait.For(box.Object.Punch(new(.12f, -.12f, 0), ChestSeconds, swings: 5));
        box.Object.Throw("stars");
    }

    /// <summary>Something for the garden is put there by the story, once the goods that came with it have landed.</summary>
    protected override void Leave()
    {
        if (cosmetic == null)
        {
            base.Leave();
            return;
        }
        IsClosing = true;
        Run.Get<Story>().PlayTask?.Invoke(cosmetic);
        Object.Later(AfterTaskSeconds, () =>
        {
            PlayCloseSFX();
            OnClosing();
            CloseNow();
            MainContainer.PopupManager.RemoveAllDialogs();
        });
    }
}
