namespace ZiruZudidu;

public sealed class BindingGroup
{
    public string Group = "";
    public List<string> Bindings = [];
}
