namespace KXFrameWork.Code;

/// <summary>Starts the game's code with its scene.</summary>
[Engine.OwnContent]
public sealed class CodeBooter : Engine.Component
{
    protected override void OnStart() => KXCodeBooterUtils.Start(null, null).Forget();
}
