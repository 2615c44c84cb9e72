namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeCharacterLookAt : TurnStep
{
    [InPort] public Transform? character;
    [InPort] public Transform? lookAt;

    /// <summary>Kept with old graphs; the turn is always waited for.</summary>
    public bool isWait = true;

    private protected override SceneObject? Who => GetInputValue(nameof(character), character)?.Owner;
    private protected override SceneObject? Target => GetInputValue(nameof(lookAt), lookAt)?.Owner;
}
