# What the two chains of cards bring to the town: the parcel van and the peacock.

marks
  van-place        3,14.8
  van-view         2.6,14.4
  van-guest        .6,15.6
  van-dust         3,14.8,.4
  peacock-place    -5.3,7.7
  peacock-view     -5.3,7.4
  peacock-guest    -3.5,7.2
  peacock-glitter  -5.3,7.7,.8

prop OfferVan iso-parcel-van at=van-place prize size=.95 flip
prop OfferPeacock prize-peacock at=peacock-place prize size=.3

scene 20050 "وانت کادوها سر می‌زند" "The Parcel Van Calls" icon=offer-van
  camera van-view close
    put hazelnut van-guest face=van-place
  show OfferVan
    puff dust van-dust
    sound NEW_CAR_START
    wait 1.2
  bubble hazelnut term=Scenario/Pass/Van1
    act hazelnut happy
  hide OfferVan
    puff dust van-dust
    wait .8

scene 20051 "نگاهی به وانت کادوها" "A Look at the Parcel Van" icon=offer-van preview
  camera van-view close
    put hazelnut van-guest face=van-place
  show OfferVan
    puff glitter van-dust
    sound NEW_CAR_START
    wait 1
  bubble hazelnut term=Scenario/Pass/Van1
    act hazelnut happy

scene 20052 "وانت کادوها" "The Parcel Van" icon=offer-van
  camera van-view close
    put agha-joon van-guest face=van-place
  give OfferVan
    show OfferVan
    puff confetti van-dust
    sound NEW_CAR_START
    act agha-joon surprised
    wait 2
  agha-joon happy term=Scenario/Pass/Van2

scene 20060 "نگاهی به طاووس" "A Look at the Peacock" icon=map-offer-peacock preview
  camera peacock-view close
    put toranj peacock-guest face=peacock-place
  show OfferPeacock
    puff glitter peacock-glitter
    sound BIRD_FLAPPING
    act toranj surprised
    wait 1
  bubble toranj term=Scenario/Pass/Peacock1
    act OfferPeacock tap

scene 20061 "طاووس باغ" "The Garden Peacock" icon=map-offer-peacock
  camera peacock-view close
    put miss-mahmonir peacock-guest face=peacock-place
  give OfferPeacock
    show OfferPeacock
    puff confetti peacock-glitter
    sound BIRD_FLAPPING
    wait .8
  act OfferPeacock tap
    puff glitter peacock-glitter
    wait 2
  miss-mahmonir term=Scenario/Pass/Peacock2
