namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody asks the player; each answer leads on its own way.</summary>
public sealed class K7NodeSelectV2 : K7BaseNode
{
    public RpgCharacterSetting? character;
    public string content = "";
    [OutPort] public string[] options = [];

    public override async Task<Node?> Play() =>
        FirstNodeOfPort($"{nameof(options)} {await Staging.DialogPanel.ShowSelect(character, content, options)}");
}
