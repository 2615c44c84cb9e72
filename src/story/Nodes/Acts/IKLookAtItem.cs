namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody looks at something without turning round; at nothing, when it isn't there.</summary>
public sealed class IKLookAtItem : BaseItem
{
    public SceneBindingOption m_Character = new();
    public Vector3 m_Offset = K7IKCharacter.EyeHeight;
    public SceneBindingOption m_LookAt = new();

    protected internal override Task DoExecute()
    {
        if (m_Character.TheFinalObj()?.Get<K7IKCharacter>() is not { } character)
            throw new InvalidOperationException(m_Character.m_BindingKey + "未找到或者未挂载K7IKCharacter");
        character.SetLookAt(m_LookAt.TheFinalObj()?.Transform);
        character.offset = m_Offset;
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => m_Character.ContainsKey(key) || m_LookAt.ContainsKey(key);
    public override bool NullCheck() => m_Character.NullCheck();
}
