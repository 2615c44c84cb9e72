/*
 * Shows a question, waits for the answer and goes on at the port named after it: an answer of 1
 * leads to the port "options 1".
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc cref="K7NodeSelectV2"/>
public sealed class K7NodeSelect : K7BaseNode
{
    /// <summary>Called like the one who asks.</summary>
    public Sprite? character;
    public string content = "";
    [OutPort] public string[] options = [];

    public override async Task<Node?> Play() =>
        FirstNodeOfPort($"{nameof(options)} {await Staging.DialogPanel.ShowSelect(character?.Name, content, options)}");
}
