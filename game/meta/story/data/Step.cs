using System.Numerics;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// One step of a scene: everything that begins at the same moment. The content builder creates the steps from a <c>.story</c> file.
/// Elements of the map are given by name, their looks by number (0 means none), texts by term, and pictures by name. Times are in seconds.
/// </summary>
public sealed class Step
{
    /// <summary>The number of the step's line in the <c>.story</c> file. The stage tool shows it.</summary>
    public int Id;
    public string StepName = "Step";

    public bool HasDarkScreenAnimation;

    /// <summary>The term of the text on the black screen. It may be empty.</summary>
    public string DarkScreenText = "";
    public float DarkScreenTime, DarkScreenDelay;
    public bool DarkScreenFadeIn, DarkScreenDisableFadeOut;

    /// <summary>Whether the step plays on the map <see cref="MapId"/>. The game changes to it if another map is shown.</summary>
    public bool MapSwitch;
    public int MapId = 2;

    /// <summary>Whether the player can visit that map from now on.</summary>
    public bool SwitchScenarioMap;

    public bool HasCameraMove, HasStartPos, CameraMoveHasAnimation;

    /// <summary>Positions of the camera itself, not of the point that it looks at.</summary>
    public Vector3 CameraStartPos, CameraEndPos;
    public float CameraMoveDuration, CameraMoveDelay;
    public Ease CameraMoveEaseType = Ease.Linear;

    public bool HasCameraZoom, HasCameraSrartSize, CameraSizeHasAnimation;

    /// <summary>If the start size is 0, the zoom begins with the camera's present size.</summary>
    public float CameraStartSize, CameraEndSize;
    public float CameraSizeDelay, CameraSizeDuration;
    public Ease CameraSizeEaseType = Ease.Linear;

    public List<CharacterMoveInfo> CharacterMoveInfos = [];
    public List<string> CharacterElementShowList = [], CharacterElementHideList = [];
    public List<CharacterAnimationInfo> CharacterAnimationInfos = [];

    /// <summary>
    /// Whether the step shows or ends a close-up. A close-up stays during the following steps, until a step has
    /// <see cref="hasCutSceneFadeOut"/>: it then fades out after that step's dialogue, or at once if the step has none. If a step names the
    /// close-up that is already shown, nothing changes.
    /// </summary>
    public bool hasCutSceneImage;
    public string cutSceneImage = "";
    public bool hasCutSceneFadeIn, hasCutSceneFadeOut, hasCutSceneZoomIn;

    public bool HasMapDialog;
    public int DialogId;
    public float DialogTextDelay;

    /// <summary>
    /// Whether a character stands on the left or right side. If the text of that side is empty, the character only listens.
    /// </summary>
    public bool DialogHasLeftItem, DialogHasRightItem;
    public string DialogLeftText = "", DialogRightText = "";
    public CharactersEnum LeftDialogueCharacter, RightDialogueCharacter;
    public string LeftDialogueAnimationName = "", RightDialogueAnimationName = "";

    /// <summary>
    /// Whether a second character stands on the left or right side. If that one talks, the text of the side belongs to it.
    /// </summary>
    public bool HasLeftExtera, HasRightExtera;
    public bool IsLeftExtraTalking, IsRightExtraTalking;
    public CharactersEnum DialogLeftExtera, DialogRightExtera;
    public string DialogLeftExteraAnimationName = "", DialogRightExteraAnimationName = "";

    public List<CharacterInGameDialogInfo> CharacterInGameDialogInfo = [];

    /// <summary>The element for which the player chooses a look in this step.</summary>
    public string? ElementDynamicConfig;

    /// <summary>The item of the older map that was replaced by this element.</summary>
    public string? ItemDynamicConfig;

    public List<StaticItemConfig> StaticItemConfigs = [];
    public List<ClaimInfo> ClaimInfos = [];

    public bool HasAudio;
    public TaskSounds Audio;
    public float audioDelay;

    /// <summary>Whether the music is silent for <see cref="audioDuration"/> seconds.</summary>
    public bool hasMuteMetaMusic;
    public float audioDuration;

    /// <summary>The shortest duration of the step.</summary>
    public float StepDelay;

    public bool hasForcedUserNameInput, hasForcedCatNameInput;

    public bool hasTutorialForMapElement;
    public MapElementTutorialInfo mapElementTutorialInfo = new();

    /// <summary>The elements that the step moves, shows or changes.</summary>
    public IEnumerable<string> Elements => CharacterMoveInfos.Select(move => move.EntityConfig)
        .Concat(CharacterElementShowList)
        .Concat(StaticItemConfigs.Select(change => change.MapElementConfig).OfType<string>());

    public bool HasCharacterMove => CharacterMoveInfos.Count > 0;
    public bool HasCharacterShown => CharacterElementShowList.Count > 0;
    public bool HasCharacterHide => CharacterElementHideList.Count > 0;
    public bool HasCharacterAnimation => CharacterAnimationInfos.Count > 0;
    public bool ShowInGameDialog => CharacterInGameDialogInfo.Count > 0;
    public bool HasDynamicItem => ElementDynamicConfig != null;
    public bool HasStaticItem => StaticItemConfigs.Count > 0;
    public bool HasClaimInfo => ClaimInfos.Count > 0;
    public bool HasStepDelay => StepDelay > 0;
}

/// <summary>
/// Moves a character. With a start position the character walks from there to the end position; without one it is placed at the end
/// position at once. Rotations are angles in degrees.
/// </summary>
public sealed class CharacterMoveInfo
{
    /// <summary>Only for the older characters, which aren't elements. See <see cref="Map.CharacterController"/>.</summary>
    public CharactersEnum Character;

    /// <summary>The character's element.</summary>
    public string EntityConfig = "";
    public bool HasStartPos;
    public Vector3 CharacterStartPos, CharacterEndPos, CharacterStartRotaion, CharacterEndRotaion;
    public bool IgnoreRotation, CharacterCameraFollow;
    public float CharacterMoveDelay;

    /// <summary>
    /// The character stays invisible for this many seconds, although it is already there. To the player, it seems to arrive later.
    /// </summary>
    public float SeenAfter;
    public bool overrideWalkAnimation;
    public string overrideAnimationName = "";

    /// <summary>Only for the older characters. An element always walks at its own speed.</summary>
    public bool overrideWalkDuration;
    public float walkDuration;
}

/// <summary>Plays an animation of an element for <see cref="AnimationRealDuration"/> seconds.</summary>
public sealed class CharacterAnimationInfo
{
    public string MapElementConfig = "";
    public string CharacterAnimationV2 = "";
    public float CharacterAnimationDelay, AnimationRealDuration;

    /// <summary>Whether <see cref="CharacterFinishedAnimationV2"/> follows. Otherwise the element's default animation follows.</summary>
    public bool HasFinishedAnimation;
    public string CharacterFinishedAnimationV2 = "";
}

/// <summary>
/// Changes how an element looks. After the delay it gets its first look, and 0.4 seconds later its final look and visibility.
/// </summary>
public sealed class StaticItemConfig
{
    public string? MapElementConfig;
    public int VariationElementConfig, EndVariationElementConfig;
    public bool HasVisible, Visible = true;
    public float Delay;

    /// <summary>The key of an event item. The player wins both of its states and can choose between them while decorating.</summary>
    public string? MapItemConfig;
    public int StateIndex, EndStateIndex;
}

/// <summary>Gives the player a look of an element as a prize.</summary>
public sealed class ClaimInfo
{
    public string MapElementConfig = "";
    public int VariationElementConfig;
}

/// <summary>A speech bubble over a character on the map.</summary>
public sealed class CharacterInGameDialogInfo
{
    public string bubbleDialogConfig = "";
    public string text = "";
    public float duration = 2, delay;
}

/// <summary>A lesson that asks the player to touch an element of the map.</summary>
public sealed class MapElementTutorialInfo
{
    /// <summary>The key under which it is stored that the player has finished the lesson.</summary>
    public string customPrefKey = "";
    public string mapElementConfig = "", tutorialText = "";
    public bool hasArrow;
}
