/*
 * Does the same from binding options, but here both the character and the target have to resolve.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc cref="K7NodeIKLookAt"/>
public sealed class K7NodeIKLookAtV2 : K7SimpleNode
{
    public SceneBindingOption character = new();
    public Vector3 offset = K7IKCharacter.EyeHeight;
    public SceneBindingOption lookAt = new();

    protected internal override Task DoExecute()
    {
        // An object that isn't found and one without a K7IKCharacter end in the same exception.
        var who = character.TheFinalObj()?.Get<K7IKCharacter>() ?? throw new InvalidOperationException($"{character} can't look at anything");
        who.SetLookAt(lookAt.TheFinalObj().OrThrow($"{lookAt} to look at").Transform);
        who.offset = offset;
        return Task.CompletedTask;
    }
}
