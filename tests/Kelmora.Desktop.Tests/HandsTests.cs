using Kelmora.Content;
using SDL;

namespace Kelmora.Desktop.Tests;

public class HandsTests
{
    [Fact]
    public void ThePlayerFliesAcrossTheLand()
    {
        using var game = new PlayedGame(640, 360);
        game.RunUntil(() => Scenes.Find(AuthoredWorld.FirstScene) is null);
        var play = Game.Instance!.Play;
        game.SendMouse(400, 200);
        game.Run(2);

        var ground = Under(400, 200);
        game.SendWheel(3);
        game.Run(2);
        Assert.InRange(Eye().Y, 20, 36);
        Assert.True(Vector3.Distance(ground, Under(400, 200)) < 0.1f, "The ground under the cursor stays there.");

        game.SendButton(true, 400, 200, SDLButton.SDL_BUTTON_MIDDLE);
        game.Run();
        for (var i = 1; i <= 5; i++)
        {
            game.SendMouse(400 - 20 * i, 200 - 10 * i);
            game.Run();
        }
        Assert.True(Vector3.Distance(ground, Under(300, 150)) < 0.5f, "The ground comes along with the middle button.");
        game.SendButton(false, 300, 150, SDLButton.SDL_BUTTON_MIDDLE);
        var released = Eye();
        game.Run(5);
        Assert.True(Eye().X > released.X + 0.1f, "The view coasts on.");

        game.SendKey(true, SDL_Scancode.SDL_SCANCODE_UP);
        game.RunUntil(() => Eye().Z > released.Z + 10, 200);
        game.SendKey(false, SDL_Scancode.SDL_SCANCODE_UP);

        Vector3 Eye() => play.Camera!.Transform.Position;

        Vector3 Under(float x, float y)
        {
            Assert.True(play.World!.Raycast(play.Camera!.Camera.ScreenRay(new(x, 360 - y)), out var hit));
            return hit.Position;
        }
    }
}
