using Wemble.Foundation;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>The most that a scene asks of a frame: four figures in the panel, and behind them a camera that glides across the town.</summary>
static class CrowdedScene
{
    const int OfNoDay = 29999;

    public static void Play()
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        MetaContainer.ScenarioPlayer!.Play(new() { Id = OfNoDay, TaskStep = [Step()] });
    }

    static Step Step() => new()
    {
        HasCameraMove = true, CameraMoveHasAnimation = true, HasStartPos = true, CameraMoveDuration = 8,
        CameraStartPos = MapSpace.CameraOver(MapSpace.ToWorld(13, 0)), CameraEndPos = MapSpace.CameraOver(MapSpace.ToWorld(-2, 3)),
        HasCameraZoom = true, CameraEndSize = 4.4f,
        HasMapDialog = true, DialogHasLeftItem = true, DialogHasRightItem = true, HasLeftExtera = true, HasRightExtera = true,
        DialogRightText = "Story/PlayerName/Mistake",
        LeftDialogueCharacter = CharactersEnum.Zozo, DialogLeftExtera = CharactersEnum.Mashalah,
        RightDialogueCharacter = CharactersEnum.Daei, DialogRightExtera = CharactersEnum.NaneBozorg,
    };
}
