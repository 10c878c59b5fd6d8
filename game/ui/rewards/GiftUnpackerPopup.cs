using System.Numerics;
using Wemble.Inventory;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>
/// The usual dialog that gives rewards. They come in a gift box, in a ball of the claw machine, or in the chest that the player has
/// tapped. It drops into the middle of the screen, and a tap opens it.
/// </summary>
public sealed class GiftUnpackerPopup : RewardDialog
{
    public const string Path = "popups/gift-unpacker";

    const float BoxHeight = 480, ChestHeight = 330, CosmeticSize = 420, SmallBoxScale = .2f, DropHeight = 220;
    const double SecondsBeforeDrop = .6, DropSeconds = 1, ShrinkSeconds = .3, GrowSeconds = 1, ChestSeconds = .45;

    /// <summary>How far the box falls before it rises to the middle of the screen, in units of the world.</summary>
    const float FallDepth = 3;

    /// <summary>How long the dialog stays open after the story has begun to play the task of a cosmetic reward.</summary>
    const double CloseAfterTaskSeconds = .5;

    /// <summary>The name of the animated figure: the gift box, the ball, or the figure that the player has tapped.</summary>
    string figureName = "gift-box";
    string figureSkin = "";

    /// <summary>Where the box comes from, as a position in the world. Null: from above.</summary>
    Vector3? startPosition;
    float startScale = SmallBoxScale;
    bool isAlreadyOpen;

    /// <summary>The task that puts a cosmetic reward into the garden. Null if the rewards contain none.</summary>
    IStoryTask? cosmeticTask;

    /// <summary>The picture of the tapped chest. Null: the box is an animated figure.</summary>
    Picture? chestPicture;

    /// <summary>What the rewards are wrapped in: the animated figure, or the picture of the chest.</summary>
    Component box = null!;
    Sprite? cosmeticPicture;
    Routine arrival = null!;

    // The picture of a cosmetic is a part of the wrapping, and stays visible above the other rewards.
    protected override bool WrappingStays => cosmeticTask != null;
    protected override bool NeedsSecondTap => cosmeticTask == null;

    /// <summary>
    /// Call this right after opening the dialog, in the same frame as the purchase or win that brings the rewards. Then both are saved
    /// together.
    /// </summary>
    /// <param name="onFinished">Called when the dialog closes.</param>
    /// <param name="skin">
    /// The colour of the box. Empty: blue. "gold_ball", "blue_ball" and "pink_ball" are balls of the claw machine.
    /// </param>
    /// <param name="from">
    /// The box or chest that the player has tapped: a picture or a figure. The dialog's box looks the same, and starts at the same place
    /// with the same size.
    /// </param>
    public void SetConfig(IEnumerable<RewardItem>? rewards, AnalyticsEventType eventType, Action? onFinished = null, string skin = "",
        Component? from = null)
    {
        RewardItem[] all = [.. rewards ?? []];
        SaveAndShow(all, SourceOf(eventType));
        PrepareUnpacking(all, onFinished, skin, from);
    }

    /// <summary>For rewards that are already saved as a debt.</summary>
    public void SetConfig(Debt debt, Action? onFinished = null, string skin = "", Component? from = null)
    {
        SetDebt(debt);
        PrepareUnpacking(debt.Rewards, onFinished, skin, from);
    }

    /// <summary>Opens the dialog for rewards that are already saved as a debt.</summary>
    public static GiftUnpackerPopup Show(Debt debt, Action? onFinished = null, string skin = "", Component? from = null)
    {
        var dialog = MainContainer.PopupManager.ShowDialog<GiftUnpackerPopup>(Path);
        dialog.SetConfig(debt, onFinished, skin, from);
        return dialog;
    }

    /// <summary>
    /// Adds a callback that is called when the dialog has closed. Several callbacks are called in the order in which they were added.
    /// </summary>
    public void OnExit(Action action) => OnClose += action;

    static RewardSource? SourceOf(AnalyticsEventType type) => type switch
    {
        AnalyticsEventType.VideoReward => new("VideoReward", "Default"),
        AnalyticsEventType.BeginnersLuck => new("BeginnersLuck", "BeginnersLuck"),
        AnalyticsEventType.Sunflower => new("Sunflower", "Sunflower"),
        _ => UsualSource(type),
    };

    /// <summary>Chooses what the rewards are wrapped in and where the wrapping comes from, and stores what happens afterwards.</summary>
    /// <param name="skin">The colour of a gift box, or the name of a ball, such as "gold_ball".</param>
    void PrepareUnpacking(IEnumerable<RewardItem> rewards, Action? onFinished, string skin, Component? tappedBox)
    {
        // If one of the rewards is a cosmetic, a task of the story will put it into the garden.
        cosmeticTask = rewards.Where(reward => reward.Type == RewardType.Cosmetic).Select(Run.Get<Story>().TaskOf).FirstOrDefault();
        Finished = onFinished;
        if (tappedBox != null) StartFrom(tappedBox);

        bool isBall = skin.EndsWith("_ball", StringComparison.Ordinal);  // from the claw machine
        if (isBall)
        {
            figureName = "claw-ball";
            figureSkin = skin;
        }
        else figureSkin = SkinOf(tappedBox) ?? GiftBoxSpriteContainer.FindByKey(skin).SkinName;
    }

    /// <summary>The animation begins with the box or chest that the player has tapped: with its shape, its place and its size.</summary>
    void StartFrom(Component tappedBox)
    {
        if (tappedBox is Figure figure)
        {
            figureName = figure.Puppet.Name;
            isAlreadyOpen = figure.Puppet.CurrentAnimation()?.Name is "open" or "opened";
        }
        if (tappedBox is Sprite { Picture: { } picture })
        {
            // A picture of a gift box is replaced by the animated box. A chest has no animated figure, so its picture stays.
            bool isChest = !GiftBoxSpriteContainer.IsBox(picture);
            if (isChest) chestPicture = picture;
        }
        startPosition = tappedBox.Object.WorldPosition;
        startScale = tappedBox.Layout().Size.Y / (chestPicture == null ? BoxHeight : ChestHeight);
    }

    static string? SkinOf(Component? box) => box switch
    {
        Figure figure => figure.Puppet.Skin,
        Sprite { Picture: { } picture } => GiftBoxSpriteContainer.FindBySprite(picture).SkinName,
        _ => null,
    };

    protected override Component Wrapping()
    {
        box = chestPicture == null ? MakeFigure() : Icon(chestPicture, ChestHeight);
        cosmeticPicture = cosmeticTask == null ? null : Icon(cosmeticTask.TaskIcon, CosmeticSize);
        cosmeticPicture?.Object.Scale = default;
        return Layers(box, cosmeticPicture);
    }

    Figure MakeFigure()
    {
        var figure = Figure(figureName, BoxHeight, isAlreadyOpen ? "opened" : "idle");
        figure.Puppet.Skin = figureSkin;
        return figure;
    }

    protected override void Started()
    {
        base.Started();
        arrival = Begin(Arrive());
    }

    /// <summary>Moves the box in a curve to the middle of the screen, where it lands with a bounce. It starts small.</summary>
    IEnumerator<Wait> Arrive()
    {
        var fall = OffsetTo(box.Object.WorldPosition - new Vector3(0, FallDepth, 0), box);
        var start = startPosition is { } position ? OffsetTo(position, box) : new(0, -DropHeight);
        box.Layout().Offset = start;
        box.Object.Scale = new(startScale, startScale, 1);
        yield return Wait.Seconds(SecondsBeforeDrop);
        // The curve is steep at its end. With the usual overshoot, a box from below would leave the screen at the top.
        box.Object.Animate(0, 1, DropSeconds, share => box.Layout().Offset = OnCurve(start, start + fall, (float)share))
            .With(Ease.OutBack, overshoot: .8);
        yield return Wait.For(box.Object.ScaleTo(1, DropSeconds).With(Ease.OutBack));
        if (box is Figure figure)
        {
            if (!isAlreadyOpen) figure.Puppet.Play("tap");  // the box bounces, as if the player had tapped it
        }
        else box.Object.Punch(new(.08f, .12f, 0), ChestSeconds, swings: 3);
    }

    /// <summary>The offset of the box on a curve that leads from its start through the lowest point to the middle of the screen.</summary>
    static Vector2 OnCurve(Vector2 start, Vector2 lowest, float share) =>
        start * (1 - share) * (1 - 2 * share) + lowest * 4 * share * (1 - share);

    protected override IEnumerator<Wait> Unwrap()
    {
        LandNow();  // the player may have tapped before the box has landed
        PlindoAudio.Play(AudioLibrary.GIFT_BOX);
        yield return Wait.For(box is Figure figure ? OpenFigure(figure) : OpenChest());
        if (cosmeticPicture == null) yield break;

        // A cosmetic reward is shown large in place of the box.
        box.Object.ScaleTo(0, ShrinkSeconds).With(Ease.InBack);
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        yield return Wait.For(cosmeticPicture.Object.ScaleTo(1, GrowSeconds).With(Ease.OutBack));
    }

    /// <summary>Ends the arrival of the box: puts it at its place at once, in its full size.</summary>
    void LandNow()
    {
        arrival.Stop();
        box.Object.StopMotion();
        box.Layout().Offset = Vector2.Zero;
        box.Object.Scale = Vector3.One;
    }

    IEnumerator<Wait> OpenFigure(Figure figure)
    {
        // The rewards come out at the event "open" of the animation, not at its end.
        bool isOpen = isAlreadyOpen;
        if (isOpen) box.Object.Punch(new(.1f, -.1f, 0), ShrinkSeconds, swings: 2);
        else figure.Puppet.Play("open").OnEvent(eventName => isOpen |= eventName == "open");
        yield return Wait.Until(() => isOpen);
    }

    IEnumerator<Wait> OpenChest()
    {
        yield return Wait.For(box.Object.Punch(new(.12f, -.12f, 0), ChestSeconds, swings: 5));
        box.Object.StartBurst("stars");
    }

    /// <summary>
    /// Closes the dialog. If the rewards contain a cosmetic, a task of the story puts it into the garden. Shortly after the task has begun,
    /// all dialogs close, so that the player sees the garden.
    /// </summary>
    protected override void Leave()
    {
        if (cosmeticTask == null)
        {
            base.Leave();
            return;
        }
        IsClosing = true;
        Run.Get<Story>().PlayTask?.Invoke(cosmeticTask);
        Object.Later(CloseAfterTaskSeconds, () =>
        {
            base.Leave();
            MainContainer.PopupManager.RemoveAllDialogs();
        });
    }
}
