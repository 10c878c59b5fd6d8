using Wemble.Map;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>
/// Shows the billboard on the map. The billboard can change at any time: when the server answers, when the download is complete, and when
/// the player goes to another map.
/// </summary>
sealed class BillBoardView(BillBoardContainer billboards) : Component
{
    BillBoardAsset? shownAsset;
    SceneObject? shownObject;

    protected override void Frame()
    {
        var map = MapServices.Current;
        var controller = MetaContainer.MetaGameController;
        if (controller == null || !controller.IsMapInitialized) return;
        var mapRoot = map.Stage.Root;
        if (mapRoot == null) return;

        var asset = billboards.FindForMap(map.Activation.GetCurrentActiveMap());
        if (ReferenceEquals(asset, shownAsset)) return;
        shownObject?.Destroy();
        shownAsset = asset;
        shownObject = asset == null ? null : Show(asset, mapRoot);
    }

    SceneObject Show(BillBoardAsset asset, SceneObject mapRoot)
    {
        var billboard = new SceneObject("billboard", mapRoot);
        var figure = new ThingFigure(billboard, new()
        {
            File = asset.picture, Place = new(asset.x, asset.y, 0), Scale = asset.scale, ForwardShift = asset.depth,
        });
        figure.AddTapArea().Tapped += () => OnTapped(figure);
        return billboard;
    }

    void OnTapped(ThingFigure figure)
    {
        if (MetaContainer.MetaStateModel.IsMetaRunningTask) return;
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        figure.Item.StopMotion(complete: true);
        figure.Item.Punch(new(.14f, .2f, 0), .6, swings: 3);
        billboards.OpenUrl();
    }
}
