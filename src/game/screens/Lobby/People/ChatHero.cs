namespace QinglanValley;

/// <summary>A place in the lobby where one of the player's heroes can stand. A click begins a talk.</summary>
public sealed class ChatHero : Component
{
    public Image HeroIcon = null!;

    public void Bind(ChatHeroSetting setting)
    {
        Owner.Active = true;
        var key = GameHostApiCtrl.Current!.Root!.GetHeroByKey(setting.HeroKey)!.Key;
        HeroIcon.Sprite = World.Current.Assets.Get<Sprite>($"Assets/BuildSource/CardCover/{key}/{key}_头像.png");
        Get<Button>()!.Clicked = () => LuaExecutor.ExecuteLuaFileSimple(
            $"chat_heros/{setting.LuaFile}", () => World.Current.Scenes.All<ChatHeroManager>().FirstOrDefault()?.DoRefreshChats());
    }
}
