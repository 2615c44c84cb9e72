namespace KXFrameWork.Common;

/// <summary>Boots the framework in a scene that is tried by itself.</summary>
[Engine.OwnContent]
public sealed class MWBehaviourScript : Engine.Component
{
    protected override void OnWake() => KXBootAppEx.ComplexBind($"{nameof(MWBehaviourScript)}.{nameof(OnWake)}");
}
