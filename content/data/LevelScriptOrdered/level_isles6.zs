{
	"type":"LevelScriptOrdered", "order":"6", "world":"Pearl Isles", "id":"isles6", "name":"Jumping Cove", "local":"1",
	"stars":{"type":"LevelStars", "1":"250", "2":"420", "3":"560"},
	"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"},
	"extensions":{{"type":"ContentInfo", "ID":"Moves", "count":"20"}, {"type":"ContentInfo", "ID":"AllLevelBoosters"}},
	"nodes":{
		{"type":"ZMatchThree.Core.LevelStartNode", "ID":"0"},
		{
			"type":"ZMatchThree.Core.BuildLevelNode", "ID":"1",
			"level":{
				"type":"ZMatchThree.Core.Level", "size":"7x7", "gamePlay":"LocalSwap", "physic":"Straight", "seed":"606",
				"slots":{
					"$cells":{
						"rows":{
							".^ .^ .^ .^ .^ .^ .^",
							".  .  .  .  .  .  . ",
							".  .  .  .  .  .  . ",
							".  .  F  G  R  .  . ",
							".j .j .  .  .  .j .j",
							".J .j .j .j .j .j .J",
							"2  .J .j .j .j .J 2 "
						},
						".":{"ID":"Chip"},
						"^":{"ID":"ChipGenerator"},
						"F":{"ID":"Jumper"},
						"G":{"ID":"RingedJumper"},
						"R":{"ID":"HorizontalRocket"},
						"j":{"ID":"Jelly", "layers":"1"},
						"J":{"ID":"Jelly", "layers":"2"},
						"2":{"ID":"Stone", "layers":"2"}
					}
				},
				"extensions":{
					{"type":"ContentInfo", "ID":"ContentGoal", "colall":"1", "id":"Jelly"},
					{"type":"ContentInfo", "ID":"ContentGoal", "colall":"1", "id":"Stone"},
					{"type":"ContentInfo", "ID":"AllFieldBoosters"}
				}
			}
		},
		{"type":"ZMatchThree.Core.LevelCompleteNode", "ID":"2", "bonus":"RocketBonus", "completeType":"0"}
	},
	"connections":{"(0, 0)-(1, 0)", "(1, 1)-(2, 0)"}
}
