namespace QinglanValley;

/// <summary>A scene that leads straight to the boot screen.</summary>
[Engine.OwnContent]
public sealed class Entrance : Component
{
    protected override void OnStart()
    {
        EngineConsole.Info("切换到HotFix场景");
        // Not through the resource loader: an update may still replace what that would open.
        _ = World.Scenes.Load("Assets/Scenes/ABScenes/Hotfix" + Scene.Extension);
    }
}
