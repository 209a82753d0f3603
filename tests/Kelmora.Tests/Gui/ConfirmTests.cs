using System.Threading.Tasks;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Tests.Gui;

public sealed class ConfirmTests : IDisposable
{
    public void Dispose() => Scenes.Clear();

    [Fact]
    public void Every_question_is_answered_when_two_ask_at_once()
    {
        var root = RectObjects.NewRect("box");
        var box = (DLG_Confirm)root.Add(new DLG_Confirm
        {
            Title = root.AddRect<Text>("title"), Message = root.AddRect<Text>("message"), AcceptLabel = root.AddRect<Text>("label"),
            AcceptButton = root.AddRect<Button>("accept"), DeclineButton = root.AddRect<Button>("decline"),
        });
        Scenes.Create("Interface").Add(root);

        var insisting = Insist();
        var other = box.Begin("other", "", "Yes");
        Assert.True(other.IsCompleted);
        Assert.Equal("insisting", box.Title.Value);
        box.AcceptButton.Click();
        Assert.True(insisting.IsCompletedSuccessfully);
        Assert.False(root.Active);

        async Task Insist()
        {
            while (!await box.Begin("insisting", "", "Yes"))
            {
            }
        }
    }
}
