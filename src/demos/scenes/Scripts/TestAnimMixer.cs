namespace KXFrameWork.Demo.Scripts;

/// <summary>Switches of an animation, for events that can name a method.</summary>
public sealed class TestAnimMixer : Engine.Component
{
    public void SetAnimationBool(string name, bool value) => Owner.Get<HybridMixer>()?.Animator.SetBool(name, value);
    public void SetAnimatorBool(string name, bool value) => Owner.Get<Animator>()?.SetBool(name, value);
}
