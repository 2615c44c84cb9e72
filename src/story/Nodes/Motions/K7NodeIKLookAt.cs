/*
 * Sets a character's look target and offset in one go, without waiting.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody looks at something without turning round.</summary>
public sealed class K7NodeIKLookAt : K7SimpleNode
{
    [InPort] public K7IKCharacter? character;
    public Vector3 offset = K7IKCharacter.EyeHeight;
    [InPort] public Transform? lookAt;

    protected internal override Task DoExecute()
    {
        // Only the one who looks is required; the target goes to SetLookAt as it comes, even when
        // it is null.
        var who = GetInputValue(nameof(character), character).Alive() ?? throw new InvalidOperationException("Nobody is there to look");
        who.SetLookAt(GetInputValue(nameof(lookAt), lookAt));
        who.offset = offset;
        return Task.CompletedTask;
    }
}
