using System.Text;

namespace KXFrameWork.SPojo;

/// <summary>Shows an object and all that it refers to as a tree, for people. What the other side doesn't know yet has a star.</summary>
/// <param name="namesOnly">Leaves out values and lists of them.</param>
internal sealed class FamilyDump(bool namesOnly = false)
{
    private readonly StringBuilder text = new();
    private readonly HashSet<Saveable> shown = new(ReferenceEqualityComparer.Instance);

    /// <summary>An object that was shown is only named the next time, so that circles have an end.</summary>
    public string Write(Saveable root)
    {
        // No recursion: objects may hang one on the other in a long chain.
        var open = new Stack<IEnumerator<(Saveable Pojo, int Level)>>();
        Line(0, root.SaveNameG);
        shown.Add(root);
        open.Push(Lines(root, 0).GetEnumerator());
        while (open.TryPeek(out var top))
            if (!top.MoveNext())
                open.Pop().Dispose();
            else if (shown.Add(top.Current.Pojo))
                open.Push(Lines(top.Current.Pojo, top.Current.Level).GetEnumerator());
        return text.ToString();
    }

    /// <summary>Writes what an object holds, and stops at each object that belongs in between.</summary>
    private IEnumerable<(Saveable Pojo, int Level)> Lines(Saveable pojo, int level)
    {
        if (!namesOnly && !pojo.ArrayBased && pojo.Test_changedAttrs is { Count: > 0 } changed)
            Line(level + 1, $"▲ChangedAttrs: [ {changed.JoinByComma()} ]");
        var attrs = new List<(Attr Attr, object Value)>();
        foreach (var one in pojo.Attributes)
            if (!namesOnly || one.Value is Saveable or IEnumerable<Saveable?>)
                attrs.Add(one);
        var simple = attrs.Where(static one => one.Value is not Saveable and not ISList).ToList();
        if (simple.Count > 0)
            Line(level + 1, "{ " + simple.Select(one => Star(pojo, one.Attr) + " : " + SavedText.OfAny(one.Attr, one.Value)).JoinByComma() + " }");
        foreach (var (attr, value) in attrs)
            switch (value)
            {
                case Saveable child:
                    Line(level + 1, Star(pojo, attr) + " - " + child.SaveNameG + (attr.Index < 0 && pojo.Attributes.GetLastSubmitted(attr) is { } known ? $" *{known}" : ""));
                    yield return (child, level + 1);
                    break;
                case IEnumerable<Saveable?> children:
                    Line(level + 1, Star(pojo, attr) + "[]");
                    foreach (var child in children)
                        if (child is not null)
                        {
                            Line(level + 2, child.SaveNameG);
                            yield return (child, level + 2);
                        }
                    break;
                case ISList list:
                    Line(level + 1, Star(pojo, attr) + ": [ " + list.Cast<object>().Select(SavedText.Of).JoinByComma() + " ]");
                    break;
            }
    }

    private static string Star(Saveable pojo, in Attr attr) => pojo.Attributes.IsChanged(attr) ? "★" + attr.Name : attr.Name;

    private void Line(int level, string? line) =>
        text.Append('\t', level).Append(line?.Replace("\n", "$$$NL$$")).AppendLine();
}
