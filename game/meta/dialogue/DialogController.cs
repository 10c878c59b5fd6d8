using System.Numerics;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// The dialogue of a story scene: up to four characters stand at the lower corners of the screen, and one of them speaks. A click, Space or
/// Enter continues.
/// </summary>
public sealed class DialogController : Component
{
    /// <summary>How far a character stands from the middle of the screen if nobody else stands on that side.</summary>
    internal const float DistanceIfAlone = 730;

    /// <summary>How far two characters on the same side stand from the middle of the screen.</summary>
    const float InnerDistance = 655, OuterDistance = 850;

    /// <summary>The heights of the dark shades at the bottom and at the top.</summary>
    const float FooterHeight = 420, HeaderHeight = 170;

    // A double click must not skip the next line as well.
    const double MinSecondsPerLine = .25;
    const float FadeInSeconds = .2f, FadeOutSeconds = .16f, ShadeSeconds = .4f;

    readonly Portrait left = new(side: -1), leftExtra = new(side: -1), right = new(side: 1), rightExtra = new(side: 1);
    readonly SpeechBox box = new();
    readonly Canvas canvas;
    SceneObject container = null!;
    Sprite footer = null!, header = null!;
    TapArea screenTapArea = null!;
    SkipView skipView = null!;
    Action? onContinue;
    Func<bool> canSkip = () => false;
    Action skipScene = () => { };
    double lineShownAt;

    /// <summary>How far the dialogue has faded in. 0: hidden; 1: fully visible.</summary>
    float dialogueVisibility;

    /// <summary>How far the dark shades at the top and bottom have faded in.</summary>
    float shadeVisibility = 1;

    DialogController(Canvas canvas) => this.canvas = canvas;

    /// <summary>Creates the dialogue in front of the close-ups, and behind the black screen and the dialogs.</summary>
    public static DialogController InFrontOf(Camera camera)
    {
        var canvas = Canvas.InFrontOf(camera, layer: 1600);
        return new SceneObject("dialogue", canvas.Object).Add(new DialogController(canvas));
    }

    public bool IsShown { get; private set; }

    /// <summary>Whether a line is shown and a click continues.</summary>
    public bool WaitsForPlayer => IsShown && onContinue != null && Clock.Time - lineShownAt >= MinSecondsPerLine;

    /// <summary>Sets what the skip button does, and when it is visible.</summary>
    public void SetSkip(Func<bool> canSkip, Action skipScene)
    {
        this.canSkip = canSkip;
        this.skipScene = skipScene;
    }

    protected override void Created()
    {
        container = new SceneObject("container", Object) { Active = false };
        footer = AddShade("footer");
        header = AddShade("header");
        header.Object.Scale = new(1, -1, 1);  // the same picture as at the bottom, upside down
        foreach (var portrait in new[] { leftExtra, rightExtra, left, right }) new SceneObject("portrait", container).Add(portrait);
        new SceneObject("box", container).Add(box);
        screenTapArea = new SceneObject("go on", container).Add(new TapArea());
        screenTapArea.Tapped += OnShowNextDialog;
        var skipCanvas = Canvas.InFrontOf(canvas.Camera, canvas.Layer + 1);
        skipView = skipCanvas.Open(new SkipView(this));
    }

    Sprite AddShade(string name)
    {
        var sprite = new Sprite(Run.Get<Pictures>().Of("dialogue-shade")) { Pivot = new(.5f, 1), Order = -1 };
        return new SceneObject(name, container).Add(sprite);
    }

    /// <param name="onContinue">Called once, when the player continues. If null, the player can't continue.</param>
    public void Show(Step step, Action? onContinue)
    {
        container.Active = true;

        // On each side, one character or two (the second is the "extra").
        string leftTerm = step.DialogHasLeftItem ? step.DialogLeftText : "";
        var leftExtraCharacter = step.HasLeftExtera ? step.DialogLeftExtera : CharactersEnum.None;
        var leftLine = ShowSide(
            left, leftExtra, leftTerm, step.IsLeftExtraTalking,
            main: (step.LeftDialogueCharacter, step.LeftDialogueAnimationName),
            extra: (leftExtraCharacter, step.DialogLeftExteraAnimationName));

        string rightTerm = step.DialogHasRightItem ? step.DialogRightText : "";
        var rightExtraCharacter = step.HasRightExtera ? step.DialogRightExtera : CharactersEnum.None;
        var rightLine = ShowSide(
            right, rightExtra, rightTerm, step.IsRightExtraTalking,
            main: (step.RightDialogueCharacter, step.RightDialogueAnimationName),
            extra: (rightExtraCharacter, step.DialogRightExteraAnimationName));

        box.Show(leftLine, rightLine);
        IsShown = true;
        lineShownAt = Clock.Time;
        this.onContinue = onContinue;
    }

    /// <summary>Shows the one or two characters on one side of the screen.</summary>
    /// <param name="term">The term of what this side says. If it is empty, the characters only listen.</param>
    /// <returns>What this side says, or null if the characters only listen.</returns>
    static SpokenLine? ShowSide(Portrait mainPortrait, Portrait extraPortrait, string term, bool isExtraTalking,
        (CharactersEnum Character, string Animation) main, (CharactersEnum Character, string Animation) extra)
    {
        var configs = TaskEditorParameter.Current;
        var mainConfig = configs.Of(main.Character);
        var extraConfig = configs.Of(extra.Character);
        bool isPair = mainConfig?.CharImage != null && extraConfig?.CharImage != null;
        bool isTalking = term != "";
        mainPortrait.Show(mainConfig, isTalking && !isExtraTalking, main.Animation, isPair ? InnerDistance : DistanceIfAlone);
        extraPortrait.Show(extraConfig, isTalking && isExtraTalking, extra.Animation, isPair ? OuterDistance : DistanceIfAlone);
        if (!isTalking) return null;
        var speaker = isExtraTalking ? extraConfig : mainConfig;
        return new(StoryWords.Of(speaker?.CharName), StoryWords.Of(term));
    }

    /// <summary>Called when the player wants to continue.</summary>
    public void OnShowNextDialog()
    {
        if (!WaitsForPlayer) return;
        var callback = onContinue!;
        onContinue = null;  // before the call, because it may show the next line and set a new callback
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL, volume: .45f);
        callback();
    }

    /// <summary>Fades the dialogue out.</summary>
    public void FullClearDialog()
    {
        IsShown = false;
        onContinue = null;
    }

    protected override void Frame()
    {
        var keys = Run.Get<Keys>();
        bool isKeyPressed = keys.WentDown(EditKey.Enter) || keys.WentDown(EditKey.Space);
        if (isKeyPressed && !MainContainer.PopupManager.IsAnyDialogActive()) OnShowNextDialog();
    }

    protected override void LateFrame()
    {
        float change = (float)Clock.Delta / (IsShown ? FadeInSeconds : -FadeOutSeconds);
        dialogueVisibility = Math.Clamp(dialogueVisibility + change, 0, 1);
        skipView.Update(canSkip(), dialogueVisibility);
        if (dialogueVisibility > 0 || IsShown) Place();
        else if (container.Active) ClearPreviousState();
    }

    /// <summary>Arranges everything for the size of the window, and fades it in or out.</summary>
    void Place()
    {
        var screen = canvas.Size;
        float halfHeight = screen.Y / 2;
        container.Position = new(0, -halfHeight, 0);  // down to the screen's lower edge
        PlaceShades(screen);
        screenTapArea.Size = screen;
        screenTapArea.Object.Position = new(0, halfHeight, 0);  // up from the container to the middle of the screen
        screenTapArea.On = IsShown;
        box.Place(dialogueVisibility);
        box.ShowsNextButton = WaitsForPlayer;

        float portraitVisibility = (float)Ease.OutCubic.Apply(dialogueVisibility);
        float extraWidth = (screen.X - Theme.ScreenWidth) / 2;
        foreach (var portrait in (ReadOnlySpan<Portrait>)[left, leftExtra, right, rightExtra])
            portrait.Place(portraitVisibility, extraWidth);
    }

    /// <summary>PERF: the shades fade out while the camera moves, because they are slow to draw over a moving town.</summary>
    void PlaceShades(Vector2 screen)
    {
        float width = screen.X + 2;  // a little wider than the screen, so that no gap is left at its edges
        footer.Size = new(width, FooterHeight);
        header.Size = new(width, HeaderHeight);
        header.Object.Position = new(0, screen.Y, 0);

        float change = (float)Clock.Delta / ShadeSeconds;
        bool fadesIn = MetaContainer.MapCameraController!.IsAtRest;
        shadeVisibility = Math.Clamp(shadeVisibility + (fadesIn ? change : -change), 0, 1);
        float alpha = dialogueVisibility * shadeVisibility;
        footer.Alpha = alpha;
        header.Alpha = alpha;
    }

    void ClearPreviousState()
    {
        foreach (var portrait in (ReadOnlySpan<Portrait>)[left, leftExtra, right, rightExtra]) portrait.Clear();
        container.Active = false;
    }

    /// <summary>
    /// The button that skips the scene. It stays visible during the whole scene, so that it doesn't blink with each line. It is faint while
    /// nobody speaks.
    /// </summary>
    sealed class SkipView(DialogController dialogue) : View
    {
        const float FaintAlpha = .45f;

        readonly Block block = new() { Alpha = 0 };

        protected override void Created()
        {
            Inside.Add(block);
            Inside.Active = false;
        }

        protected override Component Build() =>
            SkipButton(() => dialogue.skipScene()).At(1, 0, -Theme.Margin, Theme.Margin);

        public void Update(bool canSkip, float dialogueVisibility)
        {
            float targetAlpha = canSkip ? FaintAlpha + (1 - FaintAlpha) * dialogueVisibility : 0;
            float maxChange = (float)Clock.Delta * 4;
            block.Alpha += Math.Clamp(targetAlpha - block.Alpha, -maxChange, maxChange);
            Inside.Active = block.Alpha > 0;
        }
    }
}
