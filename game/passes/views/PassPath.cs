using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>The sideways window onto a track, and the one bubble over it, which goes when the track moves.</summary>
/// <param name="lay">Makes what lies along it, each part through <see cref="Put"/>, from back to front.</param>
sealed class PassPath(float length, float height, Func<PassPath, IEnumerable<Component?>> lay) : View
{
    const float SoundEvery = 128, SeenBeyond = 80, TailRoom = 26, PushedAway = 4;
    const double BubbleFade = .3, BubbleSeconds = 4.3;

    readonly List<(Component Part, float From, float To)> laid = [];
    LayersBox notes = null!;
    Component? note;
    float notedAt;

    public ScrollBox Window { get; private set; } = null!;

    protected override Component Build()
    {
        laid.Clear();
        return Layers(Window = ScrollSideways(Layers([.. lay(this)]).Size(length, height)).Fill(), notes = Layers().Fill()).Fill();
    }

    /// <summary>Lays a part of that width with its middle there. It is awake only while it can be seen.</summary>
    public Component Put(Component part, float x, float y, float width)
    {
        var holder = Layers(part.At(.5f, .5f)).Size(width, 0).At(0, 0, x - width / 2, y);
        laid.Add((holder, x - width / 2 - SeenBeyond, x + width / 2 + SeenBeyond));
        return holder;
    }

    public void JumpTo(float x) => Window.ScrollTo(Window.GetSnapToPositionToBringChildIntoView(x));

    /// <summary>Brings a place to the middle, or as near as the ends allow. It lets go when the player moves the track.</summary>
    public Tween GlideTo(float x, double seconds)
    {
        Object.StopMotion(this);
        float last = Window.Position;
        bool isTakenOver = false;
        return Object.Value(Window.Position, Window.GetSnapToPositionToBringChildIntoView(x), seconds, position =>
        {
            isTakenOver |= Math.Abs(Window.Position - last) > PushedAway;
            if (isTakenOver) return;
            if ((int)(position / SoundEvery) != (int)(Window.Position / SoundEvery)) PlindoAudio.Play(AudioLibrary.SeasonPass_Scroll_2);
            Window.ScrollTo((float)position);
            last = Window.Position;
        }).With(Ease.InOutSine).Named(this);
    }

    protected override void LateFrame()
    {
        if (Window == null) return;
        float from = Window.Position, to = from + Math.Max(Window.Seat().Size.X, Theme.ScreenWidth);
        foreach (var (part, start, end) in laid) part.Object.Active = end > from && start < to;
        if (Math.Abs(from - notedAt) > PushedAway) CloseNote();
    }

    /// <summary>What a chest holds, for a while.</summary>
    public void ShowChest(Component chest, IEnumerable<RewardItem> items, int times = 1)
    {
        var bubble = ShowNote(chest, () => Bubble(ChestRewardItem.List(items, times)).Holding(Icon("speech-tail-down").At(.5f, 1, 0, 28))).Object;
        var fade = bubble.Add(new Block { Alpha = 0 });
        bubble.Sequence()
            .Then(bubble.Value(0, 1, BubbleFade, alpha => fade.Alpha = (float)alpha))
            .Pause(BubbleSeconds - BubbleFade)
            .Then(bubble.Value(1, 0, BubbleFade, alpha => fade.Alpha = (float)alpha))
            .OnEnd(CloseNote);
    }

    /// <summary>Any bubble, above the middle of a part.</summary>
    public Component ShowNote(Component at, Func<Component> make)
    {
        CloseNote();
        var place = notes.Object.ToLocal(at.Object.WorldPosition);
        float x = Run.Get<Reading>().RightToLeft ? -place.X : place.X, most = notes.Seat().Size.X / 2 - 250;
        notes.Add(() => [note = Layers(make()).At(.5f, 1, Math.Clamp(x, -most, most), -place.Y - notes.Seat().Size.Y / 2 - 3 * TailRoom)]);
        note!.Object.Add(new ClosesBeforeDialog(CloseNote));
        notedAt = Window.Position;
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        return note;
    }

    public void CloseNote()
    {
        note?.Object.Destroy();
        note = null;
    }
}
