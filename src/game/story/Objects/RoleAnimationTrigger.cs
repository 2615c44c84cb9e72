namespace Scripts.GameMap;

public sealed class RoleAnimationTrigger : Component
{
    public List<Animator> animators = [];

    /// <summary>Everybody hears the trigger that is called like the number.</summary>
    public void DisplayAnimation(int index)
    {
        foreach (var animator in animators)
            animator.SetTrigger(index.ToString(CultureInfo.InvariantCulture));
    }
}
