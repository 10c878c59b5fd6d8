using System.Numerics;
using Wemble.Board;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Chooses the part of the scene that is visible: the whole board, with space for the panels around it, in any window.</summary>
public sealed class LevelCamera(Camera camera, Grid grid, LevelRuntimeModel level) : Component
{
    // Space beside and above the board, in cells.
    const float ColumnsForPanels = 6, FreeRows = 1;

    // How much the camera's size grows when it zooms out, and how far it also rises to show a tool that works above the board.
    const float ZoomOutSize = 1.5f, RiseForTools = 1;
    const float ZoomSeconds = .3f;
    const double ReturnSeconds = .4;

    /// <summary>From 0, the usual view, to 1, zoomed out.</summary>
    float zoomOut;

    /// <summary>How far the camera moves up while it zooms out, in cells.</summary>
    float rise;

    /// <summary>
    /// The space that is kept free below the board, in pixels of the interface. Changes step by step until it is the wanted one.
    /// </summary>
    float spaceBelow, wantedSpaceBelow;

    protected override void Created()
    {
        Run.Get<Screen>().Changed += UpdateCamera;
        UpdateCamera();
    }

    protected override void Started() => grid.Visuals.ZoomedOutChanged += isZoomedOut => Zoom(isZoomedOut, RiseForTools);
    protected override void Destroyed() => Run.Get<Screen>().Changed -= UpdateCamera;

    void UpdateCamera()
    {
        var (size, y) = UsualView(spaceBelow);
        camera.Size = size + ZoomOutSize * zoomOut;
        camera.Object.Position = camera.Object.Position with { Y = y + rise * zoomOut };
    }

    /// <summary>Calculates how the camera shows the whole board, with panels beside it and perhaps a text below it.</summary>
    /// <returns>The camera's size, which is half the height of what it shows, and its Y position.</returns>
    (float Size, float Y) UsualView(float spaceBelow)
    {
        float textShare = ShareOfScreenHeight(spaceBelow);  // .25 if the text gets the lowest quarter of the screen

        // How much the camera must show, in cells: the whole board above the text, and the panels beside the board.
        float boardHeight = level.Row + FreeRows;
        float boardWidth = level.Col + ColumnsForPanels;
        float shownHeight = Math.Max(boardHeight / (1 - textShare), boardWidth / ScreenAspect);

        // Usually the middle of the board is in the middle of the screen. If the text would then cover the board, the board moves up.
        float spaceForLowerHalf = shownHeight * (.5f - textShare);  // between the middle of the screen and the text
        float missingSpace = Math.Max(0, boardHeight / 2 - spaceForLowerHalf);
        const float middleOfBoard = 0;
        return (shownHeight / 2, middleOfBoard - missingSpace);  // the board moves up when the camera moves down
    }

    /// <summary>Converts a height in pixels of the interface to a share of the screen's height. Usually, 270 pixels are .25.</summary>
    float ShareOfScreenHeight(float pixels)
    {
        // The interface is scaled so that 1920 x 1080 of its pixels always fit into the window. Narrow windows are higher than 1080.
        float screenHeight = Math.Max(Theme.ScreenHeight, Theme.ScreenWidth / ScreenAspect);
        return pixels / screenHeight;
    }

    /// <summary>The screen's width divided by its height.</summary>
    float ScreenAspect
    {
        get
        {
            var screen = Run.Get<Screen>().Size;
            return screen.X / screen.Y;
        }
    }

    /// <summary>Keeps space free below the board for the text of a lesson. The board moves up, and becomes smaller if necessary.</summary>
    public void KeepFreeBelow(float pixels)
    {
        wantedSpaceBelow = pixels;
        SetSpaceBelow(pixels);
    }

    /// <summary>Moves the board back to its usual place, when nothing has to stay free below it any more.</summary>
    /// <returns>Ends when the board has arrived.</returns>
    public Tween ReturnToUsualView()
    {
        wantedSpaceBelow = 0;
        return Object.Animate(spaceBelow, 0, ReturnSeconds, SetSpaceBelow).With(Ease.InOutSine);
    }

    void SetSpaceBelow(double pixels)
    {
        spaceBelow = (float)pixels;
        UpdateCamera();
    }

    /// <summary>Zooms out, or back to the usual view.</summary>
    /// <param name="riseBy">How far the camera also moves up while it zooms out, in cells.</param>
    public Tween Zoom(bool isZoomedOut, float riseBy = 0)
    {
        if (isZoomedOut) rise = riseBy;  // zooming back uses the same rise
        return Object.Animate(zoomOut, isZoomedOut ? 1 : 0, ZoomSeconds, value =>
        {
            zoomOut = (float)value;
            UpdateCamera();
        });
    }

    /// <summary>
    /// Converts the position of something that stands still on the screen, such as an icon, to its position in the usual view. Items that
    /// fly to the icon while the camera zooms back arrive at the right place with it.
    /// </summary>
    public Vector3 PositionInUsualView(Vector3 position)
    {
        var cameraPosition = camera.Object.Position;
        var (size, y) = UsualView(wantedSpaceBelow);
        return (position - cameraPosition) * (size / camera.Size) + cameraPosition with { Y = y };
    }
}
