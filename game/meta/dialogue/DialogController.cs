using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The story's panel: up to four people at the lower corners, and what one of them says. A click, Space or Enter goes on.</summary>
public sealed class DialogController : Component
{
    /// <summary>From the middle of the screen: somebody alone on their side, and the two of a pair.</summary>
    internal const float Alone = 730;
    const float Inner = 655, Outer = 850;

    // A double click on one line must not take the next one with it.
    const double IgnoreClicksSeconds = .25;
    const float ComeSeconds = .2f, GoSeconds = .16f, ShadeSeconds = .4f;

    readonly Portrait left = new(-1), leftExtra = new(-1), right = new(1), rightExtra = new(1);
    readonly SpeechBox box = new();
    readonly Canvas canvas;
    SceneObject container = null!;
    Sprite footer = null!, header = null!;
    TapArea anywhere = null!;
    SkipView skip = null!;
    Action? onFinishListener;
    Func<bool> canSkip = () => false;
    Action skipAll = () => { };
    double shownAt;
    float presence, shading = 1;

    DialogController(Canvas canvas) => this.canvas = canvas;

    /// <summary>In front of the close-ups, behind the dark and the dialogs.</summary>
    public static DialogController InFrontOf(Camera camera)
    {
        var canvas = Canvas.InFrontOf(camera, layer: 1600);
        return new SceneObject("dialogue", canvas.Object).Add(new DialogController(canvas));
    }

    public bool IsShown { get; private set; }

    /// <summary>A line stands there, and a click would go on.</summary>
    public bool WaitsForPlayer => IsShown && onFinishListener != null && Clock.Time - shownAt >= IgnoreClicksSeconds;

    public void OffersSkip(Func<bool> when, Action tapped) => (canSkip, skipAll) = (when, tapped);

    protected override void Created()
    {
        container = new SceneObject("container", Object) { Active = false };
        (footer, header) = (Shade("footer"), Shade("header"));
        header.Object.Scale = new(1, -1, 1);
        foreach (var portrait in new[] { leftExtra, rightExtra, left, right }) new SceneObject("portrait", container).Add(portrait);
        new SceneObject("box", container).Add(box);
        anywhere = new SceneObject("go on", container).Add(new TapArea());
        anywhere.Tapped += OnShowNextDialog;
        skip = Canvas.InFrontOf(canvas.Camera, canvas.Layer + 1).Open(new SkipView(this));
    }

    Sprite Shade(string name) => new SceneObject(name, container).Add(new Sprite(Run.Get<Pictures>().Of("dialogue-shade")) { Pivot = new(.5f, 1), Order = -1 });

    /// <param name="finished">Called once, when the player goes on; null: they can't.</param>
    public void Show(Step step, Action? finished)
    {
        container.Active = true;
        var fromLeft = Config(left, leftExtra, step.DialogHasLeftItem ? step.DialogLeftText : "", step.IsLeftExtraTalking,
            (step.LeftDialogueCharacter, step.LeftDialogueAnimationName),
            (step.HasLeftExtera ? step.DialogLeftExtera : CharactersEnum.None, step.DialogLeftExteraAnimationName));
        var fromRight = Config(right, rightExtra, step.DialogHasRightItem ? step.DialogRightText : "", step.IsRightExtraTalking,
            (step.RightDialogueCharacter, step.RightDialogueAnimationName),
            (step.HasRightExtera ? step.DialogRightExtera : CharactersEnum.None, step.DialogRightExteraAnimationName));
        box.Say(fromLeft, fromRight);
        (IsShown, shownAt, onFinishListener) = (true, Clock.Time, finished);
    }

    /// <param name="term">What this side says; empty: it listens.</param>
    static SpokenLine? Config(Portrait main, Portrait extra, string term, bool isExtraTalking,
        (CharactersEnum Who, string Mood) first, (CharactersEnum Who, string Mood) second)
    {
        var people = TaskEditorParameter.Current;
        DialogConfig? one = people.Of(first.Who), other = people.Of(second.Who);
        bool arePair = one?.CharImage != null && other?.CharImage != null;
        main.Show(one, term != "" && !isExtraTalking, first.Mood, arePair ? Inner : Alone);
        extra.Show(other, term != "" && isExtraTalking, second.Mood, arePair ? Outer : Alone);
        return term == "" ? null : new(StoryWords.Of((isExtraTalking ? other : one)?.CharName), StoryWords.Of(term));
    }

    public void OnShowNextDialog()
    {
        if (!WaitsForPlayer) return;
        var finished = onFinishListener!;
        onFinishListener = null;
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL, volume: .45f);
        finished();
    }

    public void FullClearDialog() => (IsShown, onFinishListener) = (false, null);

    protected override void Frame()
    {
        var keys = Run.Get<Keys>();
        if ((keys.WentDown(EditKey.Enter) || keys.WentDown(EditKey.Space)) && !MainContainer.PopupManager.IsAnyDialogActive()) OnShowNextDialog();
    }

    protected override void LateFrame()
    {
        presence = Math.Clamp(presence + (float)Clock.Delta / (IsShown ? ComeSeconds : -GoSeconds), 0, 1);
        skip.Place(canSkip(), presence);
        if (presence > 0 || IsShown) Place();
        else if (container.Active) ClearPreviousState();
    }

    void Place()
    {
        var screen = canvas.Size;
        container.Position = new(0, -screen.Y / 2, 0);
        (footer.Size, header.Size) = (new(screen.X + 2, 420), new(screen.X + 2, 170));
        // PERF: over a town that slides, the shades would have the whole screen painted anew in every frame.
        shading = Math.Clamp(shading + (float)Clock.Delta / ShadeSeconds * (MetaContainer.MapCameraController!.IsAtRest ? 1 : -1), 0, 1);
        footer.Alpha = header.Alpha = presence * shading;
        header.Object.Position = new(0, screen.Y, 0);
        (anywhere.Size, anywhere.Middle, anywhere.On) = (screen, new(0, -screen.Y / 2), IsShown);
        box.Place(presence);
        box.Invites = WaitsForPlayer;
        foreach (var portrait in (ReadOnlySpan<Portrait>)[left, leftExtra, right, rightExtra])
            portrait.Place((float)Ease.OutCubic.Apply(presence), (screen.X - Theme.ScreenWidth) / 2);
    }

    void ClearPreviousState()
    {
        foreach (var portrait in (ReadOnlySpan<Portrait>)[left, leftExtra, right, rightExtra]) portrait.Clear();
        container.Active = false;
    }

    /// <summary>Stays through a whole scene, so that it doesn't blink with the panel; faint while there is something to watch.</summary>
    sealed class SkipView(DialogController panel) : View
    {
        const float Faint = .45f;

        readonly Block block = new() { Alpha = 0 };

        protected override void Created()
        {
            Inside.Add(block);
            Inside.Active = false;
        }

        protected override Component Build() =>
            SkipButton(() => panel.skipAll()).At(1, 0, -Theme.Margin, Theme.Margin);

        public void Place(bool isOffered, float presence)
        {
            float goal = isOffered ? Faint + (1 - Faint) * presence : 0, most = (float)Clock.Delta * 4;
            block.Alpha += Math.Clamp(goal - block.Alpha, -most, most);
            Inside.Active = block.Alpha > 0;
        }
    }
}
