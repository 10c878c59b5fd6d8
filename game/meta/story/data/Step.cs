using System.Numerics;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// All that begins at one moment of a scene. The content builder writes it from a <c>.story</c> file.
/// Elements of the map stand here by name, their looks by number (0 is none), texts by term, pictures by name; times are seconds.
/// </summary>
public sealed class Step
{
    /// <summary>Its line in the script, for whoever watches it on the stage.</summary>
    public int Id;
    public string StepName = "Step";

    public bool HasDarkScreenAnimation;

    /// <summary>Empty for plain black.</summary>
    public string DarkScreenText = "";
    public float DarkScreenTime, DarkScreenDelay;
    public bool DarkScreenFadeIn, DarkScreenDisableFadeOut;

    public bool MapSwitch;
    public int MapId = 2;

    /// <summary>The map is the player's from now on.</summary>
    public bool SwitchScenarioMap;

    public bool HasCameraMove, HasStartPos, CameraMoveHasAnimation;

    /// <summary>Where the camera stands, not what it looks at.</summary>
    public Vector3 CameraStartPos, CameraEndPos;
    public float CameraMoveDuration, CameraMoveDelay;
    public Ease CameraMoveEaseType = Ease.Linear;

    public bool HasCameraZoom, HasCameraSrartSize, CameraSizeHasAnimation;

    /// <summary>A start of 0 is the size that the camera has then.</summary>
    public float CameraStartSize, CameraEndSize;
    public float CameraSizeDelay, CameraSizeDuration;
    public Ease CameraSizeEaseType = Ease.Linear;

    public List<CharacterMoveInfo> CharacterMoveInfos = [];
    public List<string> CharacterElementShowList = [], CharacterElementHideList = [];
    public List<CharacterAnimationInfo> CharacterAnimationInfos = [];

    /// <summary>
    /// The picture stays over the following steps. It goes after the line of a step that says <see cref="hasCutSceneFadeOut"/>,
    /// or at once where that step has no line. A step that names the picture that shows already does not begin it anew.
    /// </summary>
    public bool hasCutSceneImage;
    public string cutSceneImage = "";
    public bool hasCutSceneFadeIn, hasCutSceneFadeOut, hasCutSceneZoomIn;

    public bool HasMapDialog;
    public int DialogId;
    public float DialogTextDelay;

    /// <summary>Somebody stands on that side. Where its text is empty, they listen.</summary>
    public bool DialogHasLeftItem, DialogHasRightItem;
    public string DialogLeftText = "", DialogRightText = "";
    public CharactersEnum LeftDialogueCharacter, RightDialogueCharacter;
    public string LeftDialogueAnimationName = "", RightDialogueAnimationName = "";

    /// <summary>A second figure stands on that side. While they talk, the side's text is theirs.</summary>
    public bool HasLeftExtera, HasRightExtera;
    public bool IsLeftExtraTalking, IsRightExtraTalking;
    public CharactersEnum DialogLeftExtera, DialogRightExtera;
    public string DialogLeftExteraAnimationName = "", DialogRightExteraAnimationName = "";

    public List<CharacterInGameDialogInfo> CharacterInGameDialogInfo = [];

    /// <summary>The element whose look the player chooses.</summary>
    public string? ElementDynamicConfig;

    /// <summary>The older item that this element has replaced.</summary>
    public string? ItemDynamicConfig;

    public List<StaticItemConfig> StaticItemConfigs = [];
    public List<ClaimInfo> ClaimInfos = [];

    public bool HasAudio;
    public TaskSounds Audio;
    public float audioDelay;

    /// <summary>The music is lowered for <see cref="audioDuration"/>.</summary>
    public bool hasMuteMetaMusic;
    public float audioDuration;

    /// <summary>The step lasts at least so long.</summary>
    public float StepDelay;

    public bool hasForcedUserNameInput, hasForcedCatNameInput;

    public bool hasTutorialForMapElement;
    public MapElementTutorialInfo mapElementTutorialInfo = new();

    /// <summary>Those that it moves, shows or changes.</summary>
    public IEnumerable<string> Elements =>
        CharacterMoveInfos.Select(move => move.EntityConfig).Concat(CharacterElementShowList).Concat(StaticItemConfigs.Select(thing => thing.MapElementConfig).OfType<string>());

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

/// <summary>A walk where it has a start; without one they are put at the end at once. Rotations are angles in degrees.</summary>
public sealed class CharacterMoveInfo
{
    public CharactersEnum Character;
    public string EntityConfig = "";
    public bool HasStartPos;
    public Vector3 CharacterStartPos, CharacterEndPos, CharacterStartRotaion, CharacterEndRotaion;
    public bool IgnoreRotation, CharacterCameraFollow;
    public float CharacterMoveDelay;

    /// <summary>They are there at once, but on their way for the eye: so many seconds later they come into sight.</summary>
    public float SeenAfter;
    public bool overrideWalkAnimation;
    public string overrideAnimationName = "";

    /// <summary>For the older characters only: elements walk at their own pace.</summary>
    public bool overrideWalkDuration;
    public float walkDuration;
}

public sealed class CharacterAnimationInfo
{
    public string MapElementConfig = "";
    public string CharacterAnimationV2 = "";
    public float CharacterAnimationDelay, AnimationRealDuration;

    /// <summary>What follows it. Otherwise that is the element's default.</summary>
    public bool HasFinishedAnimation;
    public string CharacterFinishedAnimationV2 = "";
}

/// <summary>A change of a thing: after the delay it takes the first look, and 0.4 s later the end look and its visibility.</summary>
public sealed class StaticItemConfig
{
    public string? MapElementConfig;
    public int VariationElementConfig, EndVariationElementConfig;
    public bool HasVisible, Visible = true;
    public float Delay;

    /// <summary>The key of an older event item, whose two states the player is given.</summary>
    public string? MapItemConfig;
    public int StateIndex, EndStateIndex;
}

public sealed class ClaimInfo
{
    public string MapElementConfig = "";
    public int VariationElementConfig;
}

/// <summary>A bubble over somebody's head.</summary>
public sealed class CharacterInGameDialogInfo
{
    public string bubbleDialogConfig = "";
    public string text = "";
    public float duration = 2, delay;
}

public sealed class MapElementTutorialInfo
{
    /// <summary>Stored once the player has done as told.</summary>
    public string customPrefKey = "";
    public string mapElementConfig = "", tutorialText = "";
    public bool hasArrow;
}
