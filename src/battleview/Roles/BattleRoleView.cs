namespace K7.BattleGUI;

/// <summary>Somebody on the field: the model, how it moves, and all that is shown about him.</summary>
public sealed class BattleRoleView : Component
{
    /// <summary>Models are made for closer views.</summary>
    private const float ModelScale = 0.8f;

    public Animator m_Animator = null!;

    /// <summary>Holds the model.</summary>
    public SceneObject m_RoleModel = null!;

    public K7Character m_K7Character = null!;

    public AudioSource m_AudioSource => Owner.GetOrAdd<AudioSource>();

    /// <summary>Puts a copy of a model in the place of the one before.</summary>
    public void ShowModel(SceneObject template, AnimationController? controller)
    {
        m_RoleModel.DestroyChildren();
        var model = template.Instantiate(m_RoleModel.Transform);
        model.Transform.LocalScale = Vector3.One * ModelScale;
        // One animator drives the model, whatever the model brings along for other places.
        if (model.Get<Animator>() is { } own)
            own.Enabled = false;
        if (controller is not null)
            m_Animator.Controller = controller;
        IdleAnim(1);
        m_K7Character.Init();
    }

    public void IdleAnim(int mode) => m_Animator.Alive()?.SetBool("IsIdle", mode != 0);
    public void StunAnim(int mode) => m_Animator.Alive()?.SetBool("IsStun", mode != 0);
    public void SpyMoveAnim(int mode) => m_Animator.Alive()?.SetBool("IsSpy", mode != 0);
    public void MoveAnim(float velocity) => m_Animator.Alive()?.SetFloat("Forward", velocity);
}
