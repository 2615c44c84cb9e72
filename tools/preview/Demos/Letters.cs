using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview.Demos;

/// <summary>Two pages of letters: read, collected, without anything, and with far too much in them.</summary>
public sealed class Letters : PlayerDemo
{
    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        Send("摊子替你留着", "");
        Send("第七天", "gold:200\ncard:jifeng#2");
        Send("擂台结算", "money:600\n钥匙碎片:2");
        Send("一封写得很长很长很长很长很长很长很长的家书，信封都快写不下了", "money:1000\ngold:30\nitem:祈福灵珠#1\n副本挑战券:3\ncard:dianjiang#1\ncard:shi_pan#1\n钥匙碎片:5");
        Send("第三天", "card:huichun#3\ncard:wen_sheng#1");
        var letters = world.Complete(api.GetMailList());
        world.Complete(api.ReadMail(letters[2].Id));
        world.Complete(api.ReadMail(letters[3].Id));
        world.Complete(api.DeliverMail(letters[3].Id));
        UIManager.Instance.ShowWindow<EmailPanel>();

        void Send(string title, string bonus) => world.Complete(api.GMSendEmail(new() { Title = title, Content = title, Bonus = bonus }, api.Uid));
    }
}
