using Vexo.App;

namespace Vexo.UI;

/// <summary>Gives access to the canvases of the scene. They are listed from back to front.</summary>
public sealed class Referencer : VexoMonoton<Referencer>
{
    public Canvas _mainCanvas = null!;
    public Canvas _uiCanvas = null!;
    public Canvas _popupCanvas = null!;
    public Canvas _tutorialCanvas = null!;
    public Canvas _inGameMessagesCanvas = null!;
    public Canvas _systemCanvas = null!;
    public Camera _mainCamera = null!;
    public Transform _gameplayMissionsBarContainer = null!;
}
