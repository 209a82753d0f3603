using Kelmora.Bases;
using Kelmora.Content;
using Kelmora.Content.Kinds;
using Kelmora.Engine.Devices;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Units;
using SDL;

namespace Kelmora.Desktop.Tests;

public class HandsTests
{
    [Fact]
    public void The_player_moves_over_the_land_and_commands_the_squad_and_turrets()
    {
        using var game = BeginWithoutStory();
        var play = Game.Instance!.Play;
        play.Camera!.CancelFollow();
        // In this place no border stops the view, and no region turns it.
        play.Camera.CentreOnPoint(new Vector3(110, 0, 150));
        game.Run(2);

        // The mouse has not moved since the start, or since a finger touched the screen.
        var ground = Under(400, 200);
        game.SendWheel(3, 400, 200);
        game.Run(2);
        Assert.InRange(Eye().Y, 20, 36);
        Assert.True(Vector3.Distance(ground, Under(400, 200)) < 0.1f, "The ground must stay under the cursor.");

        // The seen picture may be turned a little against the view that the player moves.
        Assert.True(play.World!.Raycast(CameraManager.FindMainCamera()!.ScreenRay(new(400, 360 - 200)), out var pulled));
        ground = pulled.Position;
        game.SendButton(true, 400, 200, SDLButton.SDL_BUTTON_MIDDLE);
        game.Run();
        for (var i = 1; i <= 5; i++)
        {
            game.SendMouse(400 - 20 * i, 200 - 10 * i);
            game.Run();
        }
        // A thing that stands there now may hide the ground itself.
        var now = CameraManager.FindMainCamera()!.ScreenRay(new(300, 360 - 150));
        Assert.True(now.Hit(new Plane(Vector3.UnitY, -ground.Y), out var distance));
        Assert.True(Vector3.Distance(ground, now.At(distance)) < 0.5f, "The middle button must pull the ground along.");
        game.SendButton(false, 300, 150, SDLButton.SDL_BUTTON_MIDDLE);
        var released = Eye();
        game.Run(5);
        Assert.True(Eye().X > released.X + 0.1f, "The view must go on for a while.");

        Assert.Equal("W A S D", InputState.LetterCross);
        game.SendKey(true, SDL_Scancode.SDL_SCANCODE_UP);
        game.RunUntil(() => Eye().Z > released.Z + 10, 200);
        game.SendKey(false, SDL_Scancode.SDL_SCANCODE_UP);

        // A click sends the hero, opens a crate, and carries the turret from it to another place, but not onto a building place.
        var shore = play.World!.BaseSegmentSystem!.BaseSegments[0];
        shore.Activators[0].Construction.ForceBuildPoints();
        game.SendWheel(-4, 300, 150);
        game.Run(2);
        play.Camera!.CentreOnPoint(shore.Transform.Position);
        game.Run(2);
        Click(shore.Transform.Position + new Vector3(0, 0, -15), SDLButton.SDL_BUTTON_RIGHT);
        // A sleeper may be walking in that place.
        Assert.True(play.World.Squad!.Tasks[0] is TaskMove or TaskSoldierAttackById, "The squad must go there.");

        // Turrets can be moved only while the player looks at their base.
        Game.Instance.PlayUI!.BeginViewSegment(shore);
        game.RunUntil(() => UIPlay.Instance!.TimeSinceViewMode > 2, 300);
        ESlotBase crated = Slot("shore-t0"), free = Slot("shore-t1");
        Click(crated.Position);
        game.RunUntil(() => crated.BoundItem is ETurret, 120);
        var turret = crated.BoundItem!;
        Carry(free.Position);
        Assert.Same(turret, free.BoundItem);
        // The first turret of its kind is presented on a page, which a key closes.
        game.Run(240);
        game.SendKey(true, SDL_Scancode.SDL_SCANCODE_SPACE);
        game.Run(2);
        game.SendKey(false, SDL_Scancode.SDL_SCANCODE_SPACE);
        game.Run(60);
        Carry(shore.Slots.OfType<ESlotBuilding>().First(slot => slot.FileId == "shore.b1").Position);
        Assert.Same(turret, free.BoundItem);
        Expect.Less(Vector3.Distance(turret.Position, free.Position), 1);
        Assert.StartsWith("Turrets stand on rings", Hint());

        string Hint() => Game.Instance!.PlayUI!.ToolAlertUI!.ResolveObject() is { SceneObject.IsLive: true } hint ? hint.Text!.Value : "nothing";
        ESlotBase Slot(string id) => shore.Slots.Single(slot => slot.FileId == id);

        void Click(Vector3 place, SDLButton button = SDLButton.SDL_BUTTON_LEFT)
        {
            var at = ToWindow(place);
            game.SendMouse(at.X, at.Y);
            game.Run();
            game.SendButton(true, at.X, at.Y, button);
            game.Run(2);
            game.SendButton(false, at.X, at.Y, button);
            game.Run(2);
        }

        void Carry(Vector3 place)
        {
            Vector2 from = ToWindow(turret.Position + Vector3.UnitY * 0.5f), to = ToWindow(place);
            game.SendMouse(from.X, from.Y);
            game.Run();
            game.SendButton(true, from.X, from.Y);
            game.Run();
            game.SendMouse((from.X + to.X) / 2, (from.Y + to.Y) / 2);
            game.Run(2);
            game.SendMouse(to.X, to.Y);
            game.Run(10);
            game.SendButton(false, to.X, to.Y);
            game.Run(30);
        }

        Vector3 Eye() => play.Camera!.Transform.Position;

        Vector3 Under(float x, float y)
        {
            Assert.True(play.World!.Raycast(play.Camera!.Camera.ScreenRay(new(x, 360 - y)), out var hit));
            return hit.Position;
        }
    }

    [Fact]
    public void A_building_is_turned_and_put_away_and_then_built_where_it_was_shown()
    {
        using var game = BeginWithoutStory();
        var play = Game.Instance!.Play;
        var grounds = new List<BaseBuildArea>();
        play.World!.GetBelow(grounds);
        var terrace = grounds[0];
        // The building ground opens once the base is lit, and does not need a higher level.
        terrace.RequiredLevel = 0;
        terrace.BaseSegment!.Activators[0].Construction.ForceBuildPoints();
        Game.Instance.PlayUI!.BeginViewSegment(terrace.BaseSegment);
        // A speaker mentions the new light. The building to place still follows the mouse.
        game.RunUntil(() => terrace.IsActive && UIPlay.Instance!.DialogueUI?.GetObjectNoLoad()?.GetIsSeen() == true);
        game.Run(120);

        var mint = Buildings.Find("Mint");
        play.Deliver(mint.Type!.Cost);
        var placement = play.PlacementManager!;
        var results = new List<BuildResult>();
        var place = terrace.Transform.PointToWorld(new(-2, 0, 1));
        foreach (var button in (SDLButton[])[SDLButton.SDL_BUTTON_RIGHT, SDLButton.SDL_BUTTON_LEFT])
        {
            placement.BeginPlacement(mint, results.Add);
            var at = ToWindow(place);
            game.SendMouse(at.X, at.Y);
            game.RunUntil(() => placement.IsPlacementValid && Vector3.Distance(placement.Location, place) < 1);
            game.SendKey(true, SDL_Scancode.SDL_SCANCODE_R);
            game.RunUntil(() => placement.Orientation == 1);
            game.SendKey(false, SDL_Scancode.SDL_SCANCODE_R);
            game.SendButton(true, at.X, at.Y, button);
            game.Run(2);
            game.SendButton(false, at.X, at.Y, button);
            game.Run(2);
            Assert.False(placement.IsActive);
        }
        Assert.Equal([false, true], results.Select(result => result.IsSuccess));
        var built = results[1].Instance!;
        Expect.Less(Vector3.Distance(built.Position, place), 1);
        Assert.Equal(0, Vector3.Dot(built.Transform.Forward, terrace.Transform.Forward), 0.01f);
    }

    /// <summary>Begins a game without the story, which would take the view and speak in between.</summary>
    private static PlayedGame BeginWithoutStory()
    {
        var game = new PlayedGame(640, 360);
        game.RunUntil(() => Scenes.Find(AuthoredWorld.FirstScene) is null);
        var missions = Game.Instance!.Play.World!.MissionSystemV2!;
        missions.BeginUnload();
        missions.SceneObject.Active = false;
        game.RunUntil(() => UIPlay.Instance is { ViewMode: UIPlay.ViewModes.Explore, TimeSinceViewMode: > 3 });
        return game;
    }

    private static Vector2 ToWindow(Vector3 place) =>
        CameraManager.FindMainCamera()!.WorldToScreen(place) is var screen ? new(screen.X, 360 - screen.Y) : default;
}
